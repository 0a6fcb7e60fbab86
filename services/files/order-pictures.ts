/*
 * Maps picture paths to functions that draw what an order's pages show: card faces, steps, riders,
 * stores and stamps. Helpers return functions for the repeated layouts, and single pictures are
 * written inline. In those, later shapes cover earlier ones: the white disc of radius 40 under the
 * green one of 34 leaves a rim of 6 that parts the tick from the receipt. The right rider is the
 * left one mirrored, with x becoming 90 - x, so its middle at 45 stays in place.
 */
import { food, gradient, sign, svg, words } from './draw'

/**
 * Returns the drawing function, with name and colour bound. A sign of 60 in a square of 64 nearly
 * fills it, so these icons bring almost no margin and the page has to provide the space around
 * them.
 */
const icon = (name: string, colour: string) => () => svg(64, 64, sign(name, 32, 32, 60, colour))

/**
 * The two colours are the ends of the gradient, so another kind of card needs a new pair and no
 * new drawing. The corners are square, because the rectangle fills the picture to its edges
 * without a radius.
 */
function cardFace(from: string, to: string) {
  // Both circles reach past the edge and are cut off there: the first would extend to x 750 in a
  // picture 686 wide. They are two separate shapes, so their opacity adds up where they overlap,
  // to about 15 percent white instead of 8. In one group with a single opacity that brighter
  // overlap would be lost.
  return () => svg(686, 216, `<defs>${gradient('face', from, to)}</defs><rect width="686" height="216" fill="url(#face)"/>
  <circle cx="600" cy="190" r="150" fill="#fff" opacity=".08"/><circle cx="520" cy="230" r="120" fill="#fff" opacity=".08"/>`)
}

/** A picture that explains one of the three steps of adding goods to a paid order. */
function appendStep(number: number, title: string, text: string, thing: string) {
  // The number becomes a string because words draws text. The panel spans 260 to 640, so its
  // middle is 450, where the thing of size 260 leaves 60 free above and below. Title and text are
  // single lines around the panel and are not wrapped, so a longer text would run over the sides
  // of the 600 wide card. The steps share this layout to the unit, and so nothing but their
  // content changes from one to the next.
  return () => svg(600, 800, `<rect width="600" height="800" rx="32" fill="#fff"/>
  <circle cx="300" cy="100" r="44" fill="#005A46"/>${words(String(number), 300, 102, 44, '#fff')}${words(title, 300, 200, 44, '#1B1B1B')}
  <rect x="60" y="260" width="480" height="380" rx="24" fill="#EAF5F2"/>${food(thing, 300, 450, 260)}${words(text, 300, 710, 28, '#666666')}`)
}

/** Pictures for the pages of an order, from the checkout to the refund. */
export const ORDER_PICTURES: Record<string, () => string> = {
  'xcx/imgs/my_coupon.png': icon('coupon-fill', '#E8590C'),
  'xcx/imgs/my_card.png': icon('bank-card-fill', '#005A46'),
  'xcx/imgs/other_card.png': icon('gift-card-fill', '#1C7ED6'),
  'xcx/imgs/processing_tip.png': () => svg(210, 210, `<circle cx="105" cy="105" r="96" fill="#FFEBDE"/>${sign('ebike-fill', 105, 105, 130, '#E8590C')}`),
  'xcx/hlcard/card_main_bg.png': cardFace('#00A078', '#005A46'),
  'xcx/hlcard/other_card_bg.png': cardFace('#4C8DCB', '#1B4F8A'),
  'qorapp/imgs/order/confirm-order/icon_membership.png': () => svg(72, 72, `<circle cx="36" cy="36" r="36" fill="#FFF3D6"/>${sign('vip-1-fill', 36, 36, 48, '#C98A1B')}`),
  'qorapp/imgs/order/append-order/step1.png': appendStep(1, '开始追加', '门店备货前，10分钟内可以追加', 'stopwatch'),
  'qorapp/imgs/order/append-order/step2.png': appendStep(2, '挑选商品', '加入购物车，像平常一样结算', 'shopping-cart'),
  'qorapp/imgs/order/append-order/step3.png': appendStep(3, '一起送达', '和原订单一起配送，免配送费', 'delivery-truck'),
  'xcx/coupon/coupon_pack_icon.png': () => svg(140, 140, `<rect width="140" height="140" rx="16" fill="#FFF0E7"/>${sign('coupon-fill', 70, 70, 90, '#E8590C')}`),
  'xcx/member/i_avatar.png': () => svg(88, 88, `<circle cx="44" cy="44" r="44" fill="#C3E2DB"/>${sign('user-3-fill', 44, 48, 60, '#fff')}`),
  'xcx/orders/at-the-door.png': () => svg(600, 800, `<rect width="600" height="800" fill="#EAF5F2"/><rect x="150" y="80" width="300" height="560" fill="#82BFB0"/><circle cx="416" cy="370" r="12" fill="#fff"/><rect y="640" width="600" height="160" fill="#C3E2DB"/>${food('shopping-bags', 300, 600, 230)}`),
  'xcx/icons/icon-steps-unchech.png': () => svg(40, 40, '<circle cx="20" cy="20" r="17" fill="#fff" stroke="#BBBBBB" stroke-width="3"/>'),
  'xcx/order/store.png': () => svg(80, 80, food('convenience-store', 40, 40, 76)),
  'xcx/order/rider_in_store.png': () => svg(180, 132, `${food('convenience-store', 70, 62, 116)}${food('motor-scooter', 134, 94, 70)}`),
  'xcx/order/left_rider.png': () => svg(90, 100, food('motor-scooter', 45, 54, 86)),
  'xcx/order/right_rider.png': () => svg(90, 100, `<g transform="matrix(-1 0 0 1 90 0)">${food('motor-scooter', 45, 54, 86)}</g>`),
  'xcx/order/avatar_arrow.png': () => svg(36, 22, '<path d="M2 0h32L18 20z" fill="#fff" stroke="#ddd" stroke-width="2"/>'),
  'xcx/order/rider_avatar.png': () => svg(72, 72, `<circle cx="36" cy="36" r="36" fill="#005A46"/>${sign('ebike-fill', 36, 36, 46, '#fff')}`),
  'xcx/order/store_avatar.png': () => svg(72, 72, `<circle cx="36" cy="36" r="36" fill="#E8590C"/>${sign('store-2-fill', 36, 36, 44, '#fff')}`),
  'qorapp/imgs/order/order_icon_copy.png': icon('copy-2-line', '#999999'),
  'qorapp/imgs/electronic-receipt/logo.png': () => svg(240, 80, `${sign('leaf-fill', 36, 40, 52, '#005A46')}${words('禾岚食品', 150, 42, 40, '#005A46')}`),
  'qorapp/imgs/electronic-receipt/slogan_v2.png': () => svg(280, 48, words('新鲜到家，放心每一餐', 0, 25, 26, '#005A46', 'start')),
  'qorapp/imgs/electronic-receipt/refund.png': () => svg(140, 140, `<g transform="rotate(-18 70 70)" fill="none" stroke="#FA443D" opacity=".8"><circle cx="70" cy="70" r="62" stroke-width="4"/><circle cx="70" cy="70" r="54" stroke-width="2"/></g><g transform="rotate(-18 70 70)">${words('已退款', 70, 72, 30, '#FA443D')}</g>`),
  'qorapp/icons/apply_img_succes.png': () => svg(240, 240, `${food('receipt', 112, 116, 190)}<circle cx="178" cy="178" r="40" fill="#fff"/><circle cx="178" cy="178" r="34" fill="#00A078"/>${sign('check-fill', 178, 178, 44, '#fff')}`),
  'qorapp/imgs/order/i_customer_service.png': icon('headphone-fill', '#1B1B1B'),
  'bookmini/ys_service_code.jpg': () => svg(300, 300, `<rect width="300" height="300" fill="#fff"/>${sign('qrcode-2-line', 150, 150, 260, '#1B1B1B')}`),
}
