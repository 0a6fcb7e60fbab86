/*
 * Maps picture paths to functions that draw the icons and banners of the member tab. Three small
 * helpers cover the repeated layouts: they take names, texts and colours while the map is built
 * and return a function that draws later. Pictures that occur once are written inline, with their
 * coordinates given directly in the size passed to svg.
 */
import { food, gradient, sign, svg, words } from './draw'

/**
 * Goes into the defs of a drawing, which can then fill with url(#green); the fill finds nothing
 * without it.
 */
const GREEN = gradient('green', '#00A078', '#005A46')

/**
 * A sign takes a colour, so these icons share one dark green. At size 56 about the middle of 64,
 * it leaves a margin of 4 on each side.
 */
const entry = (name: string) => () => svg(64, 64, sign(name, 32, 32, 56, '#005A46'))
/**
 * For coloured icons, which bring their own colours and so need no colour argument. The size of 58
 * leaves a margin of 3.
 */
const service = (name: string) => () => svg(64, 64, food(name, 32, 32, 58))

/**
 * The last two parameters are the left-out colours of the map's banners: both must be given, as
 * there is no default, and they become the ends of the gradient.
 */
function banner(title: string, line: string, icon: string, from: string, to: string) {
  // Several banners use the id ground for different colours. That works as long as each is a
  // document of its own; placed inline in one page, they would share the first definition. The
  // icon spans 555 to 665, so long texts, which aren't wrapped, would run into it.
  return () => svg(702, 160, `<defs>${gradient('ground', from, to)}</defs><rect width="702" height="160" rx="24" fill="url(#ground)"/>${food(icon, 610, 80, 110)}
  ${words(title, 36, 62, 36, '#fff', 'start')}${words(line, 36, 112, 24, '#fff', 'start')}`)
}

/**
 * The inner functions already hold their arguments, so a caller just calls the value without any.
 * A path given twice would keep the later entry.
 */
export const MEMBER_TAB_PICTURES: Record<string, () => string> = {
  'qorapp/imgs/user-center/pending-payment.png': entry('wallet-4-line'),
  'qorapp/imgs/user-center/pending-receipt.png': entry('truck-line'),
  'qorapp/imgs/user-center/pending-evaluation.png': entry('message-3-line'),
  'qorapp/imgs/user-center/refunding.png': entry('refund-cny-line'),
  'qorapp/imgs/user-center/all-orders.png': entry('bill-line'),
  'qorapp/imgs/user-center/icon-vip9.png': () => svg(80, 28, `<rect width="80" height="28" rx="14" fill="#fff" opacity=".25"/>${sign('lock-fill', 40, 14, 20, '#fff')}`),
  'qorapp/imgs/user-center/supplier-collaboration-banner.png': banner('供应商合作', '好货源，一起带给街坊', 'handshake', '#2E8C74', '#0B5E4A'),
  'qorapp/imgs/user-center/membership-upgrade-v3.png': () => svg(590, 764, `<defs>${GREEN}</defs><rect width="590" height="764" rx="40" fill="url(#green)"/><circle cx="295" cy="400" r="190" fill="#fff" opacity=".12"/>
  ${words('会员全新升级', 295, 110, 60, '#fff')}${words('0元加入，当天就享权益', 295, 180, 28, '#C3E2DB')}${food('crown', 295, 400, 220)}${food('red-apple', 90, 560, 80)}${food('broccoli', 500, 560, 80)}
  <rect x="95" y="630" width="400" height="84" rx="42" fill="#fff"/>${words('了解权益', 295, 672, 32, '#005A46')}`),
  'qorapp/icons/horn_v2.png': () => svg(36, 36, sign('volume-fill', 18, 18, 32, '#FF6A13')),
  'xcx/user_center/cashback-banner1.png': banner('惠警政企专区', '买得多，返得多', 'money-bag', '#6CAAF8', '#378FFF'),
  'xcx/user_center/i_other_card.png': service('ticket'),
  'xcx/imgs/zf-vip.png': () => svg(106, 34, `<rect width="106" height="34" rx="17" fill="#378FFF"/>${words('惠警政企', 53, 17, 20, '#fff')}`),
  'xcx/imgs/integral-box-bg.png': () => svg(240, 160, `<circle cx="190" cy="30" r="110" fill="#fff" opacity=".08"/><circle cx="220" cy="20" r="70" fill="#fff" opacity=".08"/>`),
  'xcx/imgs/bottom_slogan.png': () => svg(400, 80, `${sign('leaf-fill', 54, 40, 32, '#BBBBBB')}${words('禾岚食品，新鲜到家', 80, 40, 26, '#BBBBBB', 'start')}`),
  'qorapp/member-tab/wechat.png': () => svg(64, 64, sign('wechat-fill', 32, 32, 58, '#07C160')),
  'qorapp/member-tab/benefits.png': service('crown'),
  'qorapp/member-tab/rules.png': service('clipboard'),
  'qorapp/member-tab/ranking.png': service('trophy'),
  'qorapp/member-tab/medal.png': service('sports-medal'),
}
