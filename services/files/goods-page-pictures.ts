import { food, gradient, sign, svg, words } from './draw'

/** The background of the picture with which goods are shared. The app draws the goods, a text and the price on it. */
function shareGround(light: string, from: string, to: string, call: string) {
  return () => svg(500, 400, `<defs>${gradient('price', from, to)}${gradient('sky', '#fff', light)}</defs>
    <rect width="500" height="400" fill="url(#sky)"/>
    <circle cx="251" cy="147" r="178" fill="${from}" opacity=".08"/>
    <g opacity=".5">${food('leafy-green', 52, 70, 64)}${food('lemon', 446, 60, 58)}${food('tomato', 452, 214, 54)}</g>
    <rect y="284" width="500" height="41" fill="#fff"/><rect y="325" width="500" height="75" fill="url(#price)"/>
    <rect x="378" y="342" width="104" height="42" rx="21" fill="#fff"/>${words(call, 430, 364, 22, to)}`)
}

/** Pictures for a goods' page other than those of the goods itself, by their path. */
export const GOODS_PAGE_PICTURES: Record<string, () => string> = {
  'xcx/imgs/goods_share_bg_green.png': shareGround('#DDF0EA', '#00A078', '#005A46', '去购买'),
  'xcx/imgs/goods_share_bg_red.png': shareGround('#FFE6E0', '#FF5A44', '#D80C18', '马上抢'),
  'xcx/imgs/goods_share_bg_book.png': shareGround('#E1EEFE', '#6CAAF8', '#378FFF', '去预订'),
  'xcx/imgs/goods_share_bg_credit.png': shareGround('#FFEBDD', '#FF9A4D', '#FF6A13', '去兑换'),
  'qorapp/imgs/products/detail/nationwide-share.png': shareGround('#FFEBDD', '#FF9A4D', '#FF6A13', '去购买'),
  'qorapp/imgs/products/detail/coc-v3.png': () => svg(208, 64, `<defs>${gradient('green', '#00A078', '#005A46')}</defs><rect width="208" height="64" rx="32" fill="url(#green)"/>
    ${sign('certificate-2-line', 36, 32, 40, '#fff')}${words('合格证明', 124, 33, 28, '#fff')}`),
  'qorapp/imgs/products/detail/no-goods.png': () => svg(750, 750, `<rect width="750" height="750" fill="#F3F7F6"/><circle cx="375" cy="380" r="210" fill="#E4F1ED"/>
    ${sign('basket-2-line', 375, 370, 240, '#82BFB0')}`),
}
