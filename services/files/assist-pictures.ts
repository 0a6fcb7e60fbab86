import type { AssistOffer } from '../data/assists'
import { ASSIST_OFFERS } from '../data/assists'
import { food, gradient, sign, svg, words } from './draw'

type Drawing = () => string

const ORANGE = gradient('orange', '#FF8A3D', '#FF4013')
const FOLDER = 'qorapp/imgs/activities/assist-activity'

/** The drawing for each offer, by its id. Other offers show a coupon. */
const THINGS: Record<string, string> = {
  8001: 'glass-of-milk',
  8002: 'leafy-green',
  8003: 'watermelon',
  8004: 'cooked-rice',
  8005: 'cherries',
  8006: 'bread',
  8007: 'motor-scooter',
  8008: 'wrapped-gift',
  8011: 'fish',
  8012: 'pot-of-food',
  8013: 'cookie',
  8014: 'soap',
}

function coupon(id: string, amount: number): Drawing {
  const worth = amount ? `¥${amount}` : '免运费'
  return () => svg(176, 176, `<defs>${ORANGE}</defs><rect width="176" height="176" fill="#FFF0E7"/>${food(THINGS[id] ?? 'admission-tickets', 88, 66, 88)}
    <path d="M0 124H176V176H0z" fill="url(#orange)"/>${words(worth, 88, 151, 32, '#fff')}`)
}

function couponsOf({ id, rewards }: AssistOffer): [string, Drawing][] {
  const own = coupon(id, rewards[rewards.length - 1].coupon[2])
  return [[`xcx/assist/coupon-${id}.png`, own], ...rewards.map(({ coupon: [, , amount] }, at): [string, Drawing] => [`xcx/assist/coupon-${id}-${at}.png`, coupon(id, amount)])]
}

const STEPS = [['分享给好友', 'megaphone'], ['好友来助力', 'handshake'], ['优惠券到手', 'admission-tickets']]

function steps(steps: string[][], width: number, height: number) {
  return steps.map(([name, thing], at) => {
    const x = width / steps.length * (at + 0.5)
    return `${food(thing, x, height * 0.4, height * 0.42)}${words(name, x, height * 0.8, 26, '#A5420B')}${at ? sign('arrow-right-fill', x - width / steps.length / 2, height * 0.42, 32, '#FFB37A') : ''}`
  }).join('')
}

/** A picture with a white square, into which the app draws the code for friends to scan. */
const faceToFace: Drawing = () => svg(614, 760, `<defs>${ORANGE}</defs><rect width="614" height="760" rx="32" fill="url(#orange)"/>${words('面对面扫码助力', 307, 92, 52, '#fff')}${words('打开微信扫一扫，帮我抢优惠券', 307, 160, 28, '#FFF0E7')}
  ${food('handshake', 307, 266, 130)}<rect x="146" y="370" width="322" height="322" rx="28" fill="#fff"/>${words('禾岚食品，新鲜到家', 307, 726, 24, '#FFF0E7')}`)

const poster: Drawing = () => svg(750, 1334, `<defs>${ORANGE}</defs><rect width="750" height="1334" fill="url(#orange)"/><circle cx="375" cy="620" r="300" fill="#fff" opacity=".14"/>
  ${words('帮我助力抢好券', 375, 180, 72, '#fff')}${words('你也可以免费抢', 375, 268, 34, '#FFF0E7')}${food('admission-tickets', 375, 620, 400)}${food('coin', 150, 440, 90)}${food('coin', 610, 840, 110)}
  <rect y="1084" width="750" height="250" fill="#fff"/>${words('长按识别小程序码', 320, 1180, 34, '#1B1B1B', 'start')}${words('禾岚食品，新鲜到家', 320, 1236, 26, '#999999', 'start')}`)

/** Pictures for the activity in which friends help each other to get coupons. */
export const ASSIST_PICTURES: Record<string, Drawing> = {
  ...Object.fromEntries(ASSIST_OFFERS.flatMap(couponsOf)),
  [`${FOLDER}/bg.png`]: () => svg(390, 456, `<circle cx="300" cy="120" r="230" fill="#FFD9B8" opacity=".5"/><circle cx="330" cy="90" r="140" fill="#FFE9D6" opacity=".6"/>`),
  [`${FOLDER}/coupon_def.png`]: () => svg(176, 176, `<rect width="176" height="176" fill="#FFF0E7"/>${food('admission-tickets', 88, 88, 110)}`),
  [`${FOLDER}/rule.png`]: () => svg(702, 174, `<rect width="702" height="174" rx="24" fill="#FFF6EE"/>${steps(STEPS, 610, 174)}`),
  'xcx/assist/steps.png': () => svg(556, 200, steps([['邀请好友助力', 'handshake'], ['优惠券自动到账', 'admission-tickets']], 556, 200)),
  'xcx/assist/gift-top.png': () => svg(750, 894, `<defs>${ORANGE}<linearGradient id="fade" x1="0" y1="0" x2="0" y2="1"><stop offset=".7" stop-color="#FFDBC4" stop-opacity="0"/><stop offset="1" stop-color="#FFDBC4"/></linearGradient></defs>
    <rect width="750" height="894" fill="url(#orange)"/><circle cx="375" cy="400" r="260" fill="#fff" opacity=".14"/>${words('邀请有礼', 375, 130, 92, '#fff')}${words('多邀多得，最高得50元券', 375, 220, 34, '#FFF0E7')}
    ${food('wrapped-gift', 375, 420, 260)}${food('coin', 140, 330, 90)}${food('coin', 620, 480, 100)}${food('party-popper', 610, 300, 96)}<rect width="750" height="894" fill="url(#fade)"/>`),
  'xcx/assist/card.png': () => svg(500, 400, `<defs>${ORANGE}</defs><rect width="500" height="400" fill="url(#orange)"/>${words('帮我助力抢好券', 250, 66, 48, '#fff')}${food('admission-tickets', 250, 220, 190)}<rect x="130" y="326" width="240" height="54" rx="27" fill="#fff"/>${words('点击助力', 250, 353, 28, '#FF4013')}`),
  'xcx/assist/guide.png': () => svg(554, 640, `<defs>${ORANGE}</defs><rect width="554" height="640" rx="32" fill="#FFF6EE"/>${words('我也要免费抢', 277, 100, 56, '#A5420B')}${words('更多好券，邀请好友一起抢', 277, 170, 28, '#666666')}${food('shopping-bags', 277, 340, 230)}
    <rect x="87" y="510" width="380" height="84" rx="42" fill="url(#orange)"/>${words('去看看', 277, 552, 36, '#fff')}`),
  'xcx/assist/face-to-face.png': faceToFace,
  'xcx/assist/poster.png': poster,
}
