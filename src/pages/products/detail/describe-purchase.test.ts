import type { GoodsDetail } from '@/api/goods-detail'
import { expect, it } from 'vitest'
import { DeliveryType } from '@/constants/delivery'
import { StockStatus } from '@/constants/goods'
import { describePurchase } from './describe-purchase'
import { getInfoWords } from './info-words'
import { getMainButton } from './main-button'

const NO_OFFER = { isFlashSale: false, isFlashSoldOut: false, canSelectTime: false }
const goodsWith = (fields: Partial<GoodsDetail>): GoodsDetail => ({ goods_id: '1', ...fields })

it.each([
  [{}, 0, Infinity],
  [{ quantity: 8 }, 8, Infinity],
  [{ goods_quantity: 3, cart_num: 2 }, 5, Infinity],
  [{ quantity: 4, goods_quantity: 3, cart_num: 2, max_buy_number: '0' }, 4, Infinity],
  [{ quantity: 9, max_buy_number: 5, user_less_quantity: '2' }, 9, 2],
  [{ quantity: 9, max_buy_number: '1', user_less_quantity: -1 }, 9, 1],
  [{ quantity: 9, user_less_quantity: 0 }, 9, 0],
])('knows how many pieces of %o the cart may hold', (fields, stock, max) => {
  expect(describePurchase(goodsWith(fields), { ...NO_OFFER, isFlashSale: true })).toMatchObject({ stock, max })
})

it.each([
  [{}, {}, 'add', '加入购物车'],
  [{}, { canSelectTime: true }, 'add', '选时间'],
  [{ is_start: '1' }, { isFlashSale: true }, 'add', '立即抢'],
  [{ is_start: '0' }, { isFlashSale: true }, 'add', '加入购物车'],
  [{ cart_num: 2 }, {}, 'stepper', undefined],
  [{ cart_num: 2, is_lack: StockStatus.STOCK_LIMIT }, {}, 'notice', '到货通知'],
  [{ is_lack: StockStatus.OUT_OF_STOCK, is_remind: 1 }, {}, 'notice', '已订阅'],
  [{}, { isFlashSoldOut: true }, 'grey', '已抢光'],
  [{ label_tips: '敬请期待' }, { isFlashSoldOut: true }, 'outlined', '敬请期待'],
  [{ is_benefit_goods: '1' }, {}, 'outlined', '已领取'],
])('offers for %o with %o the button "%s"', (fields, offer, kind, text) => {
  const goods = goodsWith(fields)
  expect(getMainButton(goods, describePurchase(goods, { ...NO_OFFER, ...offer }))).toEqual({ kind, text })
})

it.each([[{ retail_price: '0' }, false], [{ retail_price: null }, false], [{}, true], [{ retail_price: '3.9', is_benefit_goods: 1 }, false]])(
  'offers to keep %o among the favourites: %s',
  (fields, canCollect) => expect(describePurchase(goodsWith(fields), NO_OFFER)).toMatchObject({ canCollect }),
)

it.each([
  // `tab_type` 3 is sold for instant delivery and nationwide, 4 only nationwide.
  [{ tab_type: 3 }, 1, DeliveryType.HELAN_DELIVERY, false, ['可送全国']],
  [{ tab_type: 3 }, 4, DeliveryType.HELAN_DELIVERY, true, ['可即时送']],
  [{ tab_type: 3 }, 4, DeliveryType.NATIONWIDE_DELIVERY, false, []],
  [{ tab_type: 4 }, 0, DeliveryType.HELAN_DELIVERY, true, []],
  [{ weight_unit_price: '5.40', goods_tag: '回购榜', max_buy_number: 5, promotion_label: [{ limit_buy: 2 }] }, 0, DeliveryType.SELF, false, ['散称退差价 ¥5.4/斤', '回购榜', '限购2件']],
  [{ weight_unit_price: '0', max_buy_number: '5', promotion_label: [{ limit_buy: '' }] }, 0, DeliveryType.SELF, false, ['限购5件']],
])('says of %o from a list of %i in mode %i how it is bought', (fields, businessTypeFilter, deliveryType, isNationwide, hints) => {
  expect(getInfoWords(goodsWith(fields), { businessTypeFilter, deliveryType, modeName: '即时送' })).toMatchObject({ isNationwide, hints })
})
