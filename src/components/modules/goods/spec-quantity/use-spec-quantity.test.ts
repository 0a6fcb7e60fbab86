import type { GoodsItem } from '@/api/goods'
import { expect, it } from 'vitest'
import { nextTick, reactive } from 'vue'
import { createHost, mountHook } from '../../../../../tests/host'

async function showStepper(goods: Partial<GoodsItem> = {}) {
  const host = createHost()
  const { useSpecQuantity } = await import('./use-spec-quantity')
  const props = reactive({ goods: { goods_id: '1', ...goods }, num: 1 })
  const { result } = await mountHook(() => useSpecQuantity(props, (_, num) => props.num = num))

  /** Types a text into the field. Returns the count after it, and what the field shows. */
  async function type(text: string) {
    await result.type(text)
    await nextTick()
    return [props.num, result.text.value]
  }
  return { ...result, host, props, type }
}

it('counts between one piece and what there is', async () => {
  const { props, add, reduce, canAdd } = await showStepper({ goods_quantity: 2 })
  reduce()
  expect(props.num).toBe(1)
  add()
  add()
  expect([props.num, canAdd.value]).toEqual([2, false])
})

it('tells the limit of the order, counting what is in the cart', async () => {
  const { props, host, add } = await showStepper({ max_buy_number: 3, cart_num: 1 })
  add()
  add()
  expect(props.num).toBe(2)
  await nextTick()
  expect(host.ui.toasts.map(({ title }) => title)).toEqual(['该商品每单限购3件'])
})

it('takes whole numbers that are typed, and fewer pieces even at the most', async () => {
  const { type } = await showStepper({ goods_quantity: 12 })
  expect(await type('3.7')).toEqual([3, '3'])
  expect(await type('50')).toEqual([12, '12'])
  expect(await type('4')).toEqual([4, '4'])
  expect(await type('0')).toEqual([1, '1'])
  expect(await type('8')).toEqual([8, '8'])
  expect(await type('')).toEqual([1, ''])
  expect(await type('5')).toEqual([5, '5'])
})

it('holds a typed number against the limits, not just one more piece', async () => {
  const { type, host } = await showStepper({ max_buy_number: 3, cart_num: 1 })
  expect(await type('50')).toEqual([1, '1'])
  expect(await type('2')).toEqual([2, '2'])
  expect(host.ui.toasts.map(({ title }) => title)).toEqual(['该商品每单限购3件'])
})
