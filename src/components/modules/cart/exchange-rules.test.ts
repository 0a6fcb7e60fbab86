import type { ExchangeState } from './exchange-rules'
import type { ExchangeOffer } from '@/api/cart-data'
import { expect, it } from 'vitest'
import { DeliveryType } from '@/constants/delivery'
import { findExchangeObstacle } from './exchange-rules'

const STATE: ExchangeState = { isExchangeable: true, exchangedNum: 2, exchangeNum: 2, deliveryType: DeliveryType.HELAN_DELIVERY }
const SELF = { deliveryType: DeliveryType.SELF }

it.each<[string | undefined, Partial<ExchangeOffer>, Partial<ExchangeState>?]>([
  [undefined, { cart_quantity: 1 }],
  ['最多换购2款商品哟~', {}],
  ['暂不满足换购条件，去凑单吧', { is_lack: 1 }, { isExchangeable: false }],
  ['换购商品被抢完啦，返回看看其他活动吧~', { cart_quantity: 1, is_lack: 1 }, { elsewhere: '返回看看' }],
  ['该商品每单限购1件', { cart_quantity: 1, max_buy_number: '1' }],
  [undefined, { cart_quantity: 1, max_buy_number: '1' }, SELF],
  ['该活动换购商品数量已达上限，看看其他商品吧~', { cart_quantity: 1, max_buy_number: 1, limit_stock: 1 }, SELF],
  ['库存不足', { cart_quantity: 1, less_quantity: 0 }],
])('says %s about %j', (words, offer, state) => {
  expect(findExchangeObstacle({ goods_id: '1', ...offer }, { ...STATE, ...state })).toBe(words)
})
