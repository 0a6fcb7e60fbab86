import { food, gradient, sign, svg, words } from './draw'

/** A stamp over a card's corner that says why the card can't be used. */
function stamp(text: string, colour: string) {
  return () => svg(148, 148, `<g transform="rotate(20 92 56)" opacity=".9"><circle cx="92" cy="56" r="50" fill="#fff" stroke="${colour}" stroke-width="4"/><circle cx="92" cy="56" r="42" fill="none" stroke="${colour}" stroke-width="1.5" stroke-dasharray="4 4"/>${words(text, 92, 57, 24, colour)}</g>`)
}

function ground(width: number, height: number, [from, to]: string[], body = '') {
  return () => svg(width, height, `<defs>${gradient('face', from, to)}</defs><rect width="${width}" height="${height}" fill="url(#face)"/>
  <circle cx="${width * 0.88}" cy="${height * 0.9}" r="${height * 0.7}" fill="#fff" opacity=".08"/><circle cx="${width * 0.74}" cy="${height * 1.1}" r="${height * 0.55}" fill="#fff" opacity=".08"/>${body}`)
}

const GREEN = ['#00A078', '#005A46']
const GOLD = ['#D9A441', '#9C6B1C']

const onLargeCard = (name: string) => `${food('shopping-bags', 570, 210, 150)}${sign('leaf-fill', 70, 80, 52, '#fff')}${words(name, 110, 80, 40, '#fff', 'start')}${words('新鲜到家', 44, 330, 26, '#fff', 'start')}`

/** Pictures for stored-value cards and the balance. */
export const CARD_PICTURES: Record<string, () => string> = {
  'xcx/hlcard/card_expired.png': stamp('已过期', '#999999'),
  'xcx/hlcard/card_back.png': stamp('已退卡', '#D80C18'),
  'xcx/hlcard/card_invalid.png': stamp('已失效', '#999999'),
  'xcx/hlcard/card_details_bg.png': ground(702, 380, GREEN, onLargeCard('禾岚卡')),
  'qorapp/imgs/velora-card/list-card-background.png': ground(702, 234, GOLD),
  'qorapp/imgs/velora-card/detail-card-background.png': ground(702, 380, GOLD, onLargeCard('禾岚余额')),
  'qorapp/imgs/taste-test/balance-bg.png': ground(702, 300, GREEN),
  // Shows the customer where a card's number and password are.
  'xcx/V3/pop_card.png': () => svg(500, 320, `<defs>${gradient('face', GREEN[0], GREEN[1])}</defs><rect width="500" height="320" rx="24" fill="url(#face)"/>${words('禾岚卡', 36, 54, 34, '#fff', 'start')}
  <rect x="36" y="110" width="428" height="60" rx="8" fill="#fff"/>${words('卡号 6601 0000 0000 0000', 250, 141, 28, '#1B1B1B')}
  <rect x="36" y="200" width="300" height="60" rx="8" fill="#C3E2DB"/>${words('刮开涂层见密码', 186, 231, 28, '#005A46')}`),
}
