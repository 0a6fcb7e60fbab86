import type { GoodsItem } from '@/api/goods'
import { expect, it } from 'vitest'
import { createHost, installStores, letCallsEnd } from '../../../tests/host'
import { DeliveryType } from '../../constants/delivery'

async function openCheck(fields: Partial<GoodsItem>, count?: number, mode = DeliveryType.HELAN_DELIVERY) {
  const host = createHost()
  await installStores()
  const { useDeliveryStore } = await import('@/store/modules/delivery')
  const { useGoodsAddCheck } = await import('./use-goods-add-check')
  useDeliveryStore().deliveryType = mode
  return { host, ...useGoodsAddCheck({ goods_id: '1', ...fields }, () => count) }
}

const flash = { temp_type: 5, less_quantity_rate: 40 }
const PER_ORDER = '该商品每单限购2件'

it.each<[Partial<GoodsItem>, count: number, toast: string, mode?: DeliveryType]>([
  [{}, 98, ''],
  [{}, 99, '不能加购更多啦~'],
  [{}, 100, ''],
  [{ quantity: 3 }, 2, ''],
  [{ quantity: 3 }, 3, '库存不足'],
  [{ quantity: 3, true_quantity: 9 }, 3, ''],
  [{ cart_type: 4, limit_stock: 2, cart_num: 2, quantity: 1 }, 1, '最多只可购买2件'],
  [{ cart_type: 1, limit_stock: 2, cart_num: 2 }, 5, ''],
  [{ ...flash, user_less_quantity: 0, limit_amount: 1 }, 0, '已达到该商品限购数量~'],
  [{ ...flash, user_less_quantity: '2', limit_amount: 1 }, 2, '不能购买更多啦~'],
  [{ ...flash, user_less_quantity: 2, limit_amount: 0 }, 2, '活动商品库存不足'],
  [{ ...flash, limit_amount: 1 }, 50, ''],
  [{ user_less_quantity: 0 }, 5, ''],
  [{ max_buy_number: '2' }, 2, PER_ORDER],
  [{ max_buy_number: 2, taste_fresh_num: 1 }, 2, ''],
  [{ max_buy_number: 2, taste_fresh_num: 1 }, 3, PER_ORDER],
  [{ max_buy_number: 2 }, 9, '', DeliveryType.SELF],
  [{ max_buy_number: 1, taste_fresh_bill_id: '6' }, 9, ''],
])('with %o and %i pieces says "%s"', async (fields, count, toast, mode) => {
  const { host, checkBeforeAdd } = await openCheck(fields, count, mode)
  expect(checkBeforeAdd()).toBe(!toast)
  await letCallsEnd()
  expect(host.ui.toasts.map(({ title }) => title)).toEqual(toast ? [toast] : [])
})

it.each<[string, Partial<GoodsItem>, isShown: boolean, isSoldOut: boolean]>([
  ['stock left', flash, true, false],
  ['a type written as text', { ...flash, temp_type: '5' }, true, false],
  ['a position written as text', { ...flash, temp_type: 15, rule_position: '1' }, false, false],
  ['nothing left', { temp_type: 5, less_quantity_rate: 0 }, true, true],
  ['an empty share', { temp_type: 15, rule_position: 1, less_quantity_rate: '' }, true, true],
  ['no share told', { temp_type: 5 }, false, false],
  ['nothing left but a batch', { temp_type: 5, less_quantity_rate: 0, temporary_goods_id: '2' }, false, false],
])('tells a flash sale with %s', async (_, fields, isShown, isSoldOut) => {
  const { isShowFlashSale, isFlashSoldOut } = await openCheck(fields)
  expect([isShowFlashSale.value, isFlashSoldOut.value]).toEqual([isShown, isSoldOut])
})

const days = [{ date: '10月4日', period: ['上午', '下午'] }, { date: '10月5日', period: ['上午'] }]
function booked(delivery_time_range = days, book_delivery_type = 1): Partial<GoodsItem> {
  return { business_type: 2, book_config: { book_delivery_type, delivery_time_range } }
}
const chosen = (date: string, period: string) => ({ ...booked(), select_delivery_at: { date, period } })

it.each<[string, Partial<GoodsItem>, canSelect: boolean, isInvalid: boolean, params: object]>([
  ['no slot chosen', booked(), true, true, {}],
  ['an offered slot', chosen('10月5日', '上午'), true, false, { delivery_date: '10月5日', delivery_period: '上午' }],
  ['a slot that is gone', chosen('10月5日', '下午'), true, true, { delivery_date: '10月5日', delivery_period: '下午' }],
  ['a day only', chosen('10月5日', ''), true, false, { delivery_date: '10月5日', delivery_period: '' }],
  ['one slot in all', booked([days[1]]), false, true, {}],
  ['one day of two periods', booked([days[0]]), true, true, {}],
  ['a parcel', booked(days, 3), false, false, {}],
  ['no days', booked([]), false, false, {}],
])('books a goods in the cart with %s', async (_, fields, canSelect, isInvalid, params) => {
  const { isPresaleCanSelectTime, isPresaleTimeInvalid, getPreSaleTimeParams } = await openCheck(fields, 1)
  expect([isPresaleCanSelectTime.value, isPresaleTimeInvalid.value, getPreSaleTimeParams()]).toEqual([canSelect, isInvalid, params])
})

it('books the first slot for the first piece', async () => {
  const { getPreSaleTimeParams } = await openCheck(chosen('10月5日', '上午'), 0)
  expect(getPreSaleTimeParams()).toEqual({ delivery_date: '10月4日', delivery_period: '上午' })
})
