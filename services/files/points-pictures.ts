/*
 * Maps picture paths to functions that draw the points shop. The rules and the banners have
 * helpers that draw at once, so the map wraps their calls in functions to put the work off until a
 * picture is asked for.
 */
import { food, gradient, sign, svg, words } from './draw'

/**
 * Each entry is one drawn line, as nothing wraps the text. A line starts at x 40, which leaves 540
 * units in the narrower of the two pictures.
 */
const RULES = [
  '1. 每消费1元得1积分，订单完成后到账。',
  '2. 积分可兑换商品、优惠券和大牌券码。',
  '3. 兑换的商品在购物车结算后配送。',
  '4. 积分在到账次年的最后一天过期。',
  '5. 优惠券和券码兑换后不可退回。',
]

/**
 * Serves the page and the popup, which differ in width and corner radius.
 */
function rules(width: number, height: number, radius: number) {
  // Half the width centres the title, at 375 or 290. The fifth line lies at 150 + 256 = 406; the
  // height of 520 has room for a sixth at 470, but not for a seventh at 534.
  return svg(width, height, `<rect width="${width}" height="${height}" rx="${radius}" fill="#fff"/>
  ${words('积分规则', width / 2, 70, 40, '#1B1B1B')}${RULES.map((line, at) => words(line, 40, 150 + at * 64, 26, '#666666', 'start')).join('')}`)
}

/**
 * The colours are typed as a pair because they are spread into two parameters of gradient, which
 * TypeScript doesn't accept from an array of unknown length.
 */
function banner(colours: [string, string], title: string, line: string, icon: string) {
  return svg(702, 200, `<defs>${gradient('ground', ...colours)}</defs><rect width="702" height="200" fill="url(#ground)"/>
  ${food(icon, 590, 100, 130)}${words(title, 40, 78, 40, '#fff', 'start')}${words(line, 40, 132, 24, '#fff', 'start')}`)
}

/** Pictures for the points shop. */
export const POINTS_PICTURES: Record<string, () => string> = {
  'xcx/imgs/points-rules.png': () => rules(750, 520, 0),
  'xcx/imgs/points-popup.png': () => rules(580, 520, 24),
  'xcx/imgs/points-banner-1.png': () => banner(['#FF974E', '#FF6A13'], '积分换好物', '每周上新，先到先得', 'wrapped-gift'),
  'xcx/imgs/points-banner-2.png': () => banner(['#00A078', '#005A46'], '买菜攒积分', '下单就有，越买越多', 'shopping-bags'),
  'xcx/imgs/Integral_center_bg.png': () => svg(750, 600, `<defs><linearGradient id="fade" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#FFC79E"/><stop offset="1" stop-color="#F8F8F8"/></linearGradient></defs><rect width="750" height="600" fill="url(#fade)"/>`),
  'xcx/imgs/credit_shop_share.png': () => svg(500, 400, `<defs>${gradient('ground', '#FF974E', '#FF6A13')}</defs><rect width="500" height="400" fill="url(#ground)"/>${food('wrapped-gift', 250, 165, 180)}${words('积分商城', 250, 320, 52, '#fff')}`),
  'qorapp/imgs/member-benefits/credit_member_card_footer.png': () => svg(750, 88, '<path d="M0 24q375 -48 750 0v64h-750z" fill="#fff"/>'),
  'qorapp/imgs/is-ended.png': () => svg(136, 128, `<g transform="rotate(-18 76 72)"><circle cx="76" cy="72" r="52" fill="none" stroke="#BBBBBB" stroke-width="4"/>${words('已抢光', 76, 72, 28, '#BBBBBB')}</g>${sign('star-fill', 76, 38, 14, '#BBBBBB')}`),
}
