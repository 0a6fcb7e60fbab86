import { gradient, sign, svg } from './draw'

const icon = (name: string, colour: string) => () => svg(64, 64, sign(name, 32, 32, 60, colour))

function cardFace(from: string, to: string) {
  return () => svg(686, 216, `<defs>${gradient('face', from, to)}</defs><rect width="686" height="216" fill="url(#face)"/>
  <circle cx="600" cy="190" r="150" fill="#fff" opacity=".08"/><circle cx="520" cy="230" r="120" fill="#fff" opacity=".08"/>`)
}

/** What the pages of an order show, from the checkout to the refund. */
export const ORDER_PICTURES: Record<string, () => string> = {
  'xcx/imgs/my_coupon.png': icon('coupon-fill', '#E8590C'),
  'xcx/imgs/my_card.png': icon('bank-card-fill', '#005A46'),
  'xcx/imgs/other_card.png': icon('gift-card-fill', '#1C7ED6'),
  'xcx/imgs/processing_tip.png': () => svg(210, 210, `<circle cx="105" cy="105" r="96" fill="#FFEBDE"/>${sign('ebike-fill', 105, 105, 130, '#E8590C')}`),
  'xcx/hlcard/card_main_bg.png': cardFace('#00A078', '#005A46'),
  'xcx/hlcard/other_card_bg.png': cardFace('#4C8DCB', '#1B4F8A'),
  'qorapp/imgs/order/confirm-order/icon_membership.png': () => svg(72, 72, `<circle cx="36" cy="36" r="36" fill="#FFF3D6"/>${sign('vip-1-fill', 36, 36, 48, '#C98A1B')}`),
}
