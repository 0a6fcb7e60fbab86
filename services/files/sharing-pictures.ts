/*
 * Draws what members send to their friends, as functions that return SVG text, keyed by path. An
 * invitation and a red packet each exist as a small card and as a tall poster; both builders take
 * the same four settings, so the two sizes can show the same message. The remaining pictures are
 * share buttons and backgrounds and are drawn directly in the table.
 */
import { fadeOut, food, gradient, sign, svg, words } from './draw'

const GREEN = gradient('green', '#00A078', '#005A46')
/**
 * The builders compare their ground with this constant to learn which gradient to refer to. They
 * know only red and green: a third gradient would be put into the defs, but the fill would still
 * ask for url(#green), which that picture would not contain. A new ground therefore needs a change
 * in both card and poster.
 */
const RED = gradient('red', '#FF7A45', '#D80C18')

function card(ground: string, icon: string, title: string, line: string) {
  return () => svg(500, 400, `<defs>${ground}</defs><rect width="500" height="400" fill="url(#${ground === RED ? 'red' : 'green'})"/><circle cx="250" cy="240" r="140" fill="#fff" opacity=".14"/>
  ${words(title, 250, 60, 42, '#fff')}${words(line, 250, 112, 24, '#fff')}${food(icon, 250, 250, 190)}`)
}

/** A poster to share. The lower left corner stays free: the app draws the code there that friends scan. */
function poster(ground: string, icon: string, title: string, line: string) {
  // The white strip begins at 1084 and is 250 high, so it ends exactly at the poster's height of
  // 1334. Its two lines start at x 320, which keeps the space to their left free.
  return () => svg(750, 1334, `<defs>${ground}</defs><rect width="750" height="1334" fill="url(#${ground === RED ? 'red' : 'green'})"/><circle cx="375" cy="620" r="300" fill="#fff" opacity=".14"/>
  ${words(title, 375, 180, 64, '#fff')}${words(line, 375, 262, 32, '#fff')}${food(icon, 375, 620, 400)}
  <rect y="1084" width="750" height="250" fill="#fff"/>${words('长按识别小程序码', 320, 1180, 34, '#1B1B1B', 'start')}${words('禾岚食品，新鲜到家', 320, 1236, 26, '#999999', 'start')}`)
}

/** Pictures for invitations and red packets that members send to their friends. */
export const SHARING_PICTURES: Record<string, () => string> = {
  'xcx/member/invitation-card.png': card(GREEN, 'party-popper', '一起加入禾岚会员', '帮我涨元气值'),
  'xcx/member/invitation-poster.png': poster(GREEN, 'party-popper', '一起加入禾岚会员', '生日好礼 · 配送费减免 · 专属积分'),
  'xcx/member/red-packet-card.png': card(RED, 'red-envelope', '送你一个专属红包', '金额随机，先到先得'),
  'xcx/member/red-packet-poster.png': poster(RED, 'red-envelope', '送你一个专属红包', '金额随机，先到先得'),
  'qorapp/icons/share_wechat.png': () => svg(112, 112, `<circle cx="56" cy="56" r="56" fill="#07C160"/>${sign('wechat-fill', 56, 56, 68, '#fff')}`),
  'qorapp/icons/share_wechat_moments.png': () => svg(112, 112, `<circle cx="56" cy="56" r="56" fill="#07C160"/>${sign('camera-2-fill', 56, 56, 62, '#fff')}`),
  'qorapp/imgs/member-benefits/redpacket/bg_share_v2.png': () => svg(750, 760, `<defs>${RED}</defs><rect width="750" height="760" fill="url(#red)"/><circle cx="375" cy="260" r="330" fill="#fff" opacity=".1"/>
  ${food('coin', 80, 150, 80)}${food('coin', 680, 420, 90)}${food('party-popper', 660, 110, 90)}${fadeOut(750, 760, 380, '#F8F8F8')}`),
  'qorapp/imgs/member-benefits/redpacket/bg_receive_v1.png': () => svg(750, 1500, `<defs>${RED}</defs><rect width="750" height="1500" fill="url(#red)"/><path d="M0 820q375 180 750 0v680H0z" fill="#B50812"/>
  <rect x="60" y="110" width="630" height="620" rx="40" fill="#FFF6EE"/>${food('red-envelope', 375, 1140, 260)}${food('coin', 120, 1000, 90)}${food('coin', 640, 1010, 110)}`),
}
