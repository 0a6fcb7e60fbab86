import { food, gradient, sign, svg, words } from './draw'

type Drawing = () => string

const WARM = gradient('warm', '#FFB37A', '#FF5A1F')

/** A stamp over a coupon or a pack that can't be taken or used any more. */
function stamp(text: string, colour: string, size = 144): Drawing {
  const middle = size / 2
  return () => svg(size, size, `<g transform="rotate(-20 ${middle} ${middle})" opacity=".8"><circle cx="${middle}" cy="${middle}" r="${size * 0.44}" fill="#fff" fill-opacity=".7" stroke="${colour}" stroke-width="${size / 36}"/>
    <circle cx="${middle}" cy="${middle}" r="${size * 0.37}" fill="none" stroke="${colour}" stroke-width="${size / 96}" stroke-dasharray="5 5"/>${words(text, middle, middle, size * 0.2, colour)}</g>`)
}

/** The whole picture of a coupon that is given out only at certain hours. */
function flashFace(name: string, amount: number, from: number, thing: string): Drawing {
  return () => svg(702, 200, `<defs>${WARM}</defs><path d="M24 0H470a14 14 0 0 0 28 0H678a24 24 0 0 1 24 24V176a24 24 0 0 1 -24 24H498a14 14 0 0 0 -28 0H24a24 24 0 0 1 -24 -24V24a24 24 0 0 1 24 -24z" fill="url(#warm)"/>
    <path d="M484 30V170" stroke="#fff" stroke-width="3" stroke-dasharray="8 8" opacity=".7"/>
    ${words(`¥${amount}`, 40, 82, 84, '#fff', 'start')}${words(`满${from}元可用`, 44, 152, 28, '#FFF0E7', 'start')}${words(name, 250, 86, 32, '#fff', 'start')}${food(thing, 592, 100, 130)}`)
}

const thumbnail = (thing: string): Drawing => () => svg(160, 160, `<rect width="160" height="160" rx="16" fill="#FFF0E7"/>${food(thing, 80, 80, 110)}`)

function packCover(name: string, thing: string): Drawing {
  return () => svg(702, 240, `<defs>${WARM}</defs><rect width="702" height="240" rx="24" fill="url(#warm)"/>${food(thing, 570, 120, 160)}
  ${words(name, 40, 96, 54, '#fff', 'start')}${words('多张好券，一次到手', 42, 164, 28, '#FFF0E7', 'start')}`)
}

/** Pictures for the coupon centre, the member's own coupons, and coupons given to friends. */
export const COUPON_PICTURES: Record<string, Drawing> = {
  'xcx/coupon_center_bg.png': () => svg(750, 360, `<defs>${WARM}</defs><rect width="750" height="360" fill="url(#warm)"/><circle cx="620" cy="150" r="200" fill="#fff" opacity=".12"/>
    ${food('admission-tickets', 600, 160, 190)}${food('coin', 440, 90, 56)}${food('coin', 480, 270, 40)}${words('领券中心', 48, 120, 72, '#fff', 'start')}${words('好券天天领，买菜更省钱', 50, 190, 28, '#FFF0E7', 'start')}`),
  'xcx/no_coupon_bg.png': () => svg(320, 240, `<ellipse cx="160" cy="206" rx="110" ry="14" fill="#EEEEEE"/>${sign('coupon-line', 160, 116, 150, '#BBBBBB')}`),
  'xcx/coupon_lock.png': () => svg(96, 96, `<circle cx="48" cy="48" r="46" fill="#000" opacity=".45"/>${sign('lock-fill', 48, 48, 54, '#fff')}`),
  'xcx/coupon_received.png': stamp('已领取', '#FF5A1F'),
  'xcx/coupon_received_sm.png': stamp('已领取', '#FF5A1F', 96),
  'xcx/coupon_robbed.png': stamp('已抢光', '#666666'),
  'xcx/coupon_end.png': stamp('已结束', '#666666'),
  'xcx/coupon/coupon_center_guide.png': () => svg(702, 128, `<defs>${WARM}</defs><rect width="702" height="128" rx="64" fill="url(#warm)"/>${food('admission-tickets', 90, 64, 84)}${words('去领券中心，领更多好券', 150, 64, 32, '#fff', 'start')}
    <rect x="538" y="34" width="132" height="60" rx="30" fill="#fff"/>${words('去领取', 604, 64, 28, '#FF5A1F')}`),
  'xcx/coupon/coupon_expired.png': stamp('已失效', '#999999'),
  'xcx/coupon/coupon_used.png': stamp('已使用', '#999999'),
  'xcx/coupon/coupon_pack_expired.png': stamp('已失效', '#666666'),
  'xcx/coupon/coupon_pack_used.png': stamp('已使用', '#666666'),
  'xcx/coupon/red_packet_bg.png': () => svg(600, 260, `<defs><linearGradient id="red" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#FF5A44"/><stop offset="1" stop-color="#D80C18"/></linearGradient></defs>
    <path d="M24 0H576a24 24 0 0 1 24 24V100a16 16 0 0 0 0 32V236a24 24 0 0 1 -24 24H24a24 24 0 0 1 -24 -24V132a16 16 0 0 0 0 -32V24a24 24 0 0 1 24 -24z" fill="url(#red)"/><circle cx="560" cy="30" r="120" fill="#fff" opacity=".08"/>`),
  'qorapp/imgs/coupon/claim_bg_top.png': () => svg(750, 420, `<circle cx="375" cy="250" r="250" fill="#fff" opacity=".1"/>${food('wrapped-gift', 375, 270, 210)}${food('confetti-ball', 150, 210, 96)}${food('party-popper', 600, 220, 96)}${food('coin', 250, 130, 46)}${food('coin', 510, 120, 40)}`),
  'xcx/coupon/gift_card.png': () => svg(500, 400, `<defs>${WARM}</defs><rect width="500" height="400" fill="url(#warm)"/>${food('wrapped-gift', 250, 170, 190)}${words('送你一张优惠券', 250, 326, 44, '#fff')}`),
  'xcx/coupon/packs/weekend.png': packCover('周末鲜食券包', 'shopping-bags'),
  'xcx/coupon/packs/breakfast.png': packCover('早餐券包', 'bread'),
  'xcx/coupon/packs/points.png': packCover('积分专享券包', 'coin'),
  'xcx/coupon/packs/hotpot.png': packCover('火锅聚会券包', 'pot-of-food'),
  'xcx/coupon/packs/new-year.png': packCover('新年年货券包', 'wrapped-gift'),
  'xcx/coupon/packs/moon.png': packCover('中秋团圆券包', 'moon-cake'),
  'xcx/coupon/packs/process.png': () => svg(702, 200, `<rect width="702" height="200" rx="24" fill="#FFF6EE"/>${[['选择券包', 'admission-tickets'], ['支付订单', 'coin'], ['下单用券', 'shopping-cart']].map(([step, thing], at) =>
    `${food(thing, 117 + at * 234, 78, 72)}${words(step, 117 + at * 234, 156, 28, '#666666')}`).join('')}`),
  'xcx/coupon/centre/advert.png': () => svg(702, 180, `<rect width="702" height="180" rx="24" fill="#EAF5F2"/>${words('街坊都在买', 40, 70, 44, '#005A46', 'start')}${words('看看今天的禾岚榜单', 42, 126, 26, '#666666', 'start')}${food('trophy', 590, 92, 120)}`),
  'xcx/coupon/centre/3001.png': flashFace('限时满减券', 20, 99, 'shopping-cart'),
  'xcx/coupon/centre/3002.png': flashFace('限时水果券', 8, 39, 'watermelon'),
  'xcx/coupon/centre/3003.png': flashFace('限时零食券', 6, 29, 'cookie'),
  'xcx/coupon/centre/3101.png': thumbnail('leafy-green'),
  'xcx/coupon/centre/3102.png': thumbnail('glass-of-milk'),
  'xcx/coupon/centre/3103.png': thumbnail('motor-scooter'),
  'xcx/coupon/centre/3104.png': thumbnail('cooking'),
}
