/*
 * Draws the pictures that tell more about goods: the goods in a scene, a dish, a certificate, and
 * some that are the same for all goods. The path is split into a kind and a name, and the kind
 * decides how the name is read. For a scene the name is that of a goods picture, which is drawn
 * first and then set into the larger one. A path that fits nothing gives undefined, so the caller
 * can look elsewhere.
 */
import { food, gradient, hasFood, sign, svg, words } from './draw'
import { goodsPicture } from './goods-picture'

const GREEN = gradient('green', '#00A078', '#005A46')

/** The picture of a goods as a part of another picture. */
function placed(look: string, x: number, y: number, size: number) {
  // An unknown look passes through as undefined, so the caller can test the result. Goods pictures
  // are 300 wide, so a size of 472 gives a scale of about 1.57.
  const picture = goodsPicture(look)
  return picture && `<g transform="translate(${x} ${y}) scale(${size / 300})">${picture}</g>`
}

const PROMISES = [['leaf-line', '产地直采'], ['safety-certificate-line', '批批检测'], ['truck-line', '冷链到店'], ['refund-cny-line', '坏果包赔']]

/** Larger pictures that contain the picture of one goods, by what else they show. */
const OF_GOODS: Record<string, (goods: string) => string> = {
  // The scenes here expect the goods at 139, 154 with a size of 472, as goodsStoryPicture places
  // them. Their middle is then 375, 390, the middle of this plate, and the clip radius 236 is half
  // of 472. Moving one means moving the other. The ids must also differ from "ground", which the
  // goods picture inside already uses.
  table: goods => svg(750, 750, `<rect width="750" height="750" fill="#FBF3E6"/><path d="M0 520h750v230H0z" fill="#E3C69C"/><path d="M0 520h750v14H0z" fill="#C9A671"/>
    <circle cx="375" cy="390" r="262" fill="#fff"/><clipPath id="plate"><circle cx="375" cy="390" r="236"/></clipPath><g clip-path="url(#plate)">${goods}</g>${food('fork-and-knife', 90, 420, 120)}`),
  basket: goods => svg(750, 750, `<rect width="750" height="750" fill="#EAF5F2"/>${food('leafy-green', 120, 150, 130)}${food('lemon', 640, 130, 110)}${food('carrot', 650, 640, 120)}${food('tomato', 110, 630, 120)}
    <rect x="129" y="144" width="492" height="492" rx="40" fill="#fff"/><clipPath id="frame"><rect x="139" y="154" width="472" height="472" rx="32"/></clipPath><g clip-path="url(#frame)">${goods}</g>`),
  // The promises fill two columns: the remainder of at / 2 picks the column and the whole part the
  // row. For at = 3 the box starts at 385, 810 and ends at 940, within the height of 980; a fifth
  // promise would need a taller picture.
  promise: goods => svg(750, 980, `<defs>${GREEN}</defs><rect width="750" height="980" fill="#EAF5F2"/><rect width="750" height="250" fill="url(#green)"/>
    ${words('好好吃饭，从好食材开始', 375, 78, 46, '#fff')}<rect x="139" y="144" width="472" height="472" rx="40" fill="#fff"/><clipPath id="frame"><rect x="139" y="154" width="472" height="472" rx="32"/></clipPath><g clip-path="url(#frame)">${goods}</g>
    ${PROMISES.map(([icon, text], at) => `<rect x="${40 + at % 2 * 345}" y="${660 + Math.floor(at / 2) * 150}" width="325" height="130" rx="20" fill="#fff"/>
      ${sign(icon, 100 + at % 2 * 345, 725 + Math.floor(at / 2) * 150, 60, '#00A078')}${words(text, 150 + at % 2 * 345, 726 + Math.floor(at / 2) * 150, 34, '#1B1B1B', 'start')}`).join('')}`),
}

const FIXED: Record<string, () => string> = {
  // The steps are 180 apart, at 105, 285, 465 and 645. The last circle ends at 701 of 750, so
  // there is no room for a fifth.
  delivery: () => svg(750, 360, `<rect width="750" height="360" fill="#fff"/>${words('下单之后', 375, 60, 36, '#1B1B1B')}
    ${[['shopping-bag-1-line', '拣货'], ['check-circle-line', '复核'], ['ebike-line', '配送'], ['home-3-line', '到家']].map(([icon, text], at) => `<circle cx="${105 + at * 180}" cy="190" r="56" fill="#EAF5F2"/>${sign(icon, 105 + at * 180, 190, 60, '#005A46')}${words(text, 105 + at * 180, 290, 28, '#666666')}`).join('')}`),
  safe: () => svg(176, 48, `<rect width="176" height="48" rx="8" fill="#EAF5F2"/>${sign('safety-certificate-fill', 28, 24, 32, '#00A078')}${words('食品安全', 108, 25, 26, '#005A46')}`),
  rankings: () => svg(750, 180, `<defs>${GREEN}</defs><rect width="750" height="180" fill="url(#green)"/>${food('dumpling', 610, 92, 130)}${food('trophy', 480, 96, 90)}${words('大家都在囤什么？', 40, 70, 44, '#fff', 'start')}${words('看看本周榜单 >', 40, 128, 28, '#C3E2DB', 'start')}`),
}

function certificate(code: string) {
  // The wide spaces bring each first part to six characters, so the results line up in a font with
  // characters of equal width.
  return svg(750, 1060, `<rect width="750" height="1060" fill="#fff"/><rect x="30" y="30" width="690" height="1000" fill="none" stroke="#00A078" stroke-width="4"/>
    ${words('检验合格证明', 375, 150, 56, '#1B1B1B')}${words(`编号 ${code}`, 375, 230, 28, '#999999')}
    ${['农药残留　　未检出', '重金属　　　合格', '微生物　　　合格', '感官　　　　合格'].map((line, at) => words(line, 130, 380 + at * 90, 34, '#1B1B1B', 'start')).join('')}
    <circle cx="560" cy="860" r="100" fill="none" stroke="#D80C18" stroke-width="6"/>${words('检验合格', 560, 860, 40, '#D80C18')}`)
}

/** Draws a picture for a goods' page. `path` is what follows "goods-page/" in the address, without ".png". */
export function goodsStoryPicture(path: string) {
  // A path without a slash, such as "delivery", leaves the name empty.
  const [kind, name = ''] = path.split('/')
  // The code is written into the SVG as it is, so the pattern lets through only letters, digits,
  // underscores and hyphens. It also refuses an empty name.
  if (kind === 'certificate' && /^[\w-]+$/.test(name))
    return certificate(name)
  if (kind === 'dish' && hasFood(name))
    return svg(400, 300, `<rect width="400" height="300" fill="#FFF3E0"/><ellipse cx="200" cy="170" rx="160" ry="100" fill="#fff"/>${food(name, 200, 150, 180)}`)
  // The whole path is compared here, not the kind, so "delivery/x" does not match.
  if (Object.hasOwn(FIXED, path))
    return FIXED[path]()
  // For "table/bowl_egg_0" the kind is table and the bowl is drawn first. With an unknown kind or
  // look, goods stays undefined and so does the result.
  const goods = Object.hasOwn(OF_GOODS, kind) ? placed(name, 139, 154, 472) : undefined
  return goods && OF_GOODS[kind](goods)
}
