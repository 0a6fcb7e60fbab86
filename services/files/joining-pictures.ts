/*
 * Maps picture paths to functions that draw them, so a picture is built when its function is
 * called and not when the module loads. Larger drawings have functions of their own, and the rest
 * are written inline in the table. Where several pictures share a layout, a helper takes the texts
 * and icons once and returns the drawing function. Colours come from gradient definitions that a
 * drawing has to include before it can fill a shape with them.
 */
import { fadeOut, food, gradient, sign, svg, words } from './draw'

/**
 * A definition, not a colour: a drawing puts it into its defs and then fills with url(#green).
 * Using the fill without the definition leaves the shape unpainted.
 */
const GREEN = gradient('green', '#00A078', '#005A46')
/**
 * Works like the green one, under the id sky.
 */
const SKY = gradient('sky', '#C3E2DB', '#F3F7F6')

/**
 * The order matches the parameters of food, because scatter spreads the tuple straight into that
 * call.
 */
type Thing = [name: string, x: number, y: number, size: number]
/**
 * Draws in list order, so a later thing covers an earlier one where they overlap. The result is a
 * fragment that has to stand inside an svg call.
 */
const scatter = (things: Thing[]) => things.map(thing => food(...thing)).join('')

/** Rays of light, shown behind the card that announces a new level. */
function rays() {
  // Twelve beams at steps of 30 degrees close the full circle. Each is a triangle with its tip in
  // the centre and a base of 100 on the upper edge, turned about that centre: the beam at index 3
  // turns by 90 degrees and points right.
  const beams = Array.from({ length: 12 }, (_, at) => `<path d="M375 375L325 0h100z" transform="rotate(${at * 30} 375 375)" fill="url(#ray)"/>`)
  // The gradient uses the picture's coordinates, so the beams fade from one common centre and
  // vanish at radius 375. Measured by the box of each triangle instead, the glow would start away
  // from the tip. There is no ground, so whatever lies behind shows through.
  return svg(750, 750, `<defs><radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="375" cy="375" r="375"><stop stop-color="#FFE08A" stop-opacity=".9"/><stop offset="1" stop-color="#FFE08A" stop-opacity="0"/></radialGradient></defs>${beams.join('')}`)
}

/** The top of a questionnaire's page. The page's first card covers the lower edge. */
function heading(title: string, line: string, things: Thing[]) {
  // Returns a function, so that the table can hold the prepared heading and draw it later. The
  // fade ends in #F8F8F8 at the lower edge.
  return () => svg(750, 560, `<defs><linearGradient id="fade" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#C3E2DB"/><stop offset="1" stop-color="#F8F8F8"/></linearGradient></defs><rect width="750" height="560" fill="url(#fade)"/>
  ${scatter(things)}${words(title, 48, 250, 52, '#005A46', 'start')}${words(line, 48, 320, 28, '#666666', 'start')}`)
}

/**
 * Pairs of icon and label, laid out two to a row: the remainder by 2 picks the column, the halved
 * index the row. Index 3 gets its card at x 385 and y 430, which ends at 690 of 760. A fifth pair
 * would start at 720 and run out of the picture, so its height would have to grow too.
 */
const BENEFITS = [['birthday-cake', '生日好礼'], ['delivery-truck', '配送费减免'], ['coin', '专属积分会场'], ['red-envelope', '分享红包']]

/** Pictures for joining the member programme, and for reaching a new level. */
export const JOINING_PICTURES: Record<string, () => string> = {
  'qorapp/imgs/member-benefits/background-upgrade-ray.png': rays,
  'xcx/member/upgrade-card.png': () => svg(590, 800, `<defs>${SKY}</defs><rect width="590" height="800" fill="url(#sky)"/><circle cx="295" cy="120" r="340" fill="#fff" opacity=".5"/>
  ${scatter([['party-popper', 48, 50, 60], ['balloon', 544, 50, 60]])}`),
  'xcx/member/role.png': () => svg(510, 332, `<defs>${GREEN}</defs><circle cx="255" cy="166" r="160" fill="url(#green)" opacity=".16"/>${scatter([['crown', 255, 60, 110], ['seedling', 255, 200, 200]])}`),
  'qorapp/imgs/member-benefits/member-info-bg.png': heading('完善信息', '让我们更懂您的餐桌', [['clipboard', 590, 250, 190], ['avocado', 440, 330, 70], ['tomato', 690, 370, 70]]),
  'qorapp/imgs/user-center/member-info-bg.png': heading('告诉我们您的喜好', '推荐更合您的口味', [['pot-of-food', 590, 250, 190], ['carrot', 440, 330, 70], ['fish', 690, 370, 70]]),
  'qorapp/imgs/user-center/background.png': heading('', '', []),
  'qorapp/imgs/member-benefits/bg-star.png': () => svg(32, 32, sign('star-fill', 16, 16, 32, '#E3B04B')),
  'qorapp/imgs/member-benefits/bg_invite_verify_v2.png': () => svg(750, 1500, `<defs>${GREEN}</defs><rect width="750" height="1500" fill="url(#green)"/><circle cx="375" cy="330" r="300" fill="#fff" opacity=".12"/>
  ${words('一起加入禾岚会员', 375, 130, 56, '#fff')}${words('生日好礼 · 配送费减免 · 专属积分', 375, 200, 28, '#C3E2DB')}${scatter([['wrapped-gift', 375, 360, 200], ['balloon', 120, 330, 110], ['party-popper', 630, 330, 110]])}${fadeOut(750, 1500, 700, '#005A46')}`),

  'xcx/member/landing-title.png': () => svg(750, 900, `<defs>${GREEN}</defs><rect width="750" height="900" fill="url(#green)"/><circle cx="375" cy="560" r="290" fill="#fff" opacity=".12"/>
  ${words('会员全新升级', 375, 250, 76, '#fff')}${words('买菜越多，权益越多', 375, 330, 32, '#C3E2DB')}${scatter([['crown', 375, 590, 280], ['red-apple', 110, 700, 110], ['broccoli', 640, 700, 110]])}`),
  'xcx/member/landing-points.png': () => svg(750, 420, `<rect width="750" height="420" fill="#EAF5F2"/><rect x="60" y="50" width="630" height="320" rx="32" fill="#fff"/>${scatter([['coin', 130, 120, 80], ['coin', 620, 300, 80], ['locked', 620, 120, 70]])}`),
  'xcx/member/landing-benefits.png': () => svg(750, 760, `<rect width="750" height="760" fill="#EAF5F2"/>${words('入会就有', 375, 80, 44, '#005A46')}
  ${BENEFITS.map(([icon, name], at) => `<rect x="${60 + at % 2 * 325}" y="${140 + Math.floor(at / 2) * 290}" width="305" height="260" rx="28" fill="#fff"/>${food(icon, 212 + at % 2 * 325, 240 + Math.floor(at / 2) * 290, 120)}${words(name, 212 + at % 2 * 325, 350 + Math.floor(at / 2) * 290, 30, '#1B1B1B')}`).join('')}`),
  'xcx/member/landing-button.png': () => svg(750, 160, `<defs>${GREEN}</defs><rect width="750" height="160" fill="#fff"/><rect x="24" y="30" width="702" height="100" rx="50" fill="url(#green)"/>${words('0元加入会员', 375, 81, 38, '#fff')}`),
}
