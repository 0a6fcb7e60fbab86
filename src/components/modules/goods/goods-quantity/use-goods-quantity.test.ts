import type { QuantityEmit, QuantitySettings } from './use-goods-quantity'
import type { GoodsItem } from '@/api/goods'
import { expect, it, vi } from 'vitest'
import { nextTick, shallowReactive } from 'vue'
import { mountHook } from '../../../../../tests/host'

const GOODS: GoodsItem = { goods_id: '1', cart_num: 0, quantity: 9 }
const FLASH_SALE = { temp_type: 5, less_quantity_rate: 40 }
const TWO_PERIODS = [{ date: '5月1日', period: ['上午', '下午'] }]
const BOOKED = { business_type: 2, book_config: { book_delivery_type: 1, delivery_time_range: TWO_PERIODS } }
const MORNING = { date: '5月1日', period: '上午' }

async function showButtons(goods: Partial<GoodsItem>, settings: Partial<QuantitySettings> = {}, isMember = true) {
  const { useGoodsQuantity } = await import('./use-goods-quantity')
  const { useTokenStore } = await import('@/store/modules/token')
  const { useUserStore } = await import('@/store/modules/user')
  const emit = vi.fn()
  const props = shallowReactive<QuantitySettings>({ goods: { ...GOODS, ...goods }, size: 'normal', ...settings })
  const { result } = await mountHook(() => useGoodsQuantity(props, emit as QuantityEmit))
  // In WeChat, customers who are not members yet are logged in too.
  useTokenStore().setToken('Bearer a', 'b')
  if (isMember)
    useUserStore().updateUserInfo({ id: '1', username: '', mobile: '', score: 0, avatar: '' })
  return { props, emit, ...result }
}

it.each<[string, Partial<GoodsItem>, Partial<QuantitySettings>]>([
  ['stepper', { cart_num: undefined, spu_id: 12 }, {}],
  ['stepper', {}, {}],
  ['选规格', { spu_id: 12 }, {}],
  ['选规格', { temporary_goods_id: '2' }, {}],
  ['stepper', { spu_id: 12 }, { size: 'small' }],
  ['stepper', { spu_id: 12, cart_num: 1 }, {}],
  ['选时间', BOOKED, {}],
  ['立即抢', { ...FLASH_SALE, spu_id: 12 }, {}],
  ['追加', FLASH_SALE, { isAppend: true }],
  ['badge', { spu_id: 12 }, { showBadge: true }],
  ['status', { is_lack: 1 }, {}],
  ['status', { ...FLASH_SALE, less_quantity_rate: 0 }, {}],
  ['status', {}, { statusImg: 'locked.png' }],
  ['notice', { is_lack: 1 }, { showArrivalNoticeBtn: true }],
  ['stepper', { is_lack: 1 }, { increaseDisabled: true, showArrivalNoticeBtn: true }],
])('shows %s for %j with %j', async (shown, goods, settings) => {
  const { control, firstAddText } = await showButtons(goods, settings)
  expect(control.value === 'first-add' ? firstAddText.value : control.value).toBe(shown)
})

const refuse = () => false
const accept = () => true

it.each<[string, Partial<GoodsItem>, Partial<QuantitySettings>, unknown[]]>([
  ['adds', {}, {}, ['add', {}]],
  ['lets the options be chosen before it counts the stock', { spu_id: 12, quantity: 0 }, {}, ['specOpen']],
  ['adds to a line of the cart', { spu_id: 12, cart_id: '9', cart_num: 1, property_id_list: [1] }, {}, ['add', {}]],
  ['lets properties be chosen', { property_id_list: [1] }, {}, ['specOpen']],
  ['counts the stock before properties are chosen', { property_id_list: [1], quantity: 0 }, {}, []],
  ['lets the time be chosen', BOOKED, {}, ['timeOpen']],
  ['keeps the chosen time', { ...BOOKED, cart_num: 2, select_delivery_at: MORNING }, {}, ['add', { delivery_date: '5月1日', delivery_period: '上午' }]],
  ['asks again when the chosen time is gone', { ...BOOKED, cart_num: 2, select_delivery_at: { date: '5月1日', period: '晚上' } }, {}, ['timeOpen']],
  ['adds what the page allows, whatever the stock', { quantity: 0 }, { checkFn: accept }, ['add', {}]],
  ['adds nothing that the page forbids', { spu_id: 12 }, { checkFn: refuse }, []],
  ['is silent where adding is switched off', { quantity: 0 }, { increaseDisabled: true }, []],
])('%s: %j', async (_, goods, settings, event) => {
  const buttons = await showButtons(goods, settings)
  buttons.add()
  const [name, fields] = event
  expect(buttons.emit.mock.calls).toEqual(name ? [[name, buttons.props.goods, ...fields ? [fields] : []]] : [])
})

it('sends a guest to the login before anything else', async () => {
  const { add, emit } = await showButtons({ spu_id: 12 }, { checkFn: refuse }, false)
  add()
  expect(emit.mock.calls).toEqual([['login']])
})

it.each([
  ['150', '99', [99]],
  ['0', '1', [1]],
  ['1.5', '1', [1]],
  ['', '3', []],
  ['3', '3', []],
])('takes a typed "%s" for %s', async (text, shown, edits) => {
  const { enter, leaveField, fieldText, emit } = await showButtons({ cart_num: 3 })
  await enter(text)
  leaveField()
  expect(fieldText.value).toBe(shown)
  expect(emit.mock.calls.map(([name, goods]) => [name, goods.cart_num])).toEqual(edits.map(pieces => ['edit', pieces]))
})

it('follows the cart again after a typed count was refused', async () => {
  const { props, enter, leaveField, count } = await showButtons({ cart_num: 3 })
  await enter('8')
  leaveField()
  expect(count.value).toBe(8)
  props.goods = { ...props.goods }
  await nextTick()
  expect(count.value).toBe(3)
})
