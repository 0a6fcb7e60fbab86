import type { GoodsItem } from '@/api/goods'
import type { GoodsDetail } from '@/api/goods-detail'
import { afterAll, beforeEach, expect, it, vi } from 'vitest'
import { startServices } from '../../../../../services/server'
import { createHost, enterStore, letCallsEnd, mountHook } from '../../../../../tests/host'

const services = await startServices()
const { goods } = services.chain
beforeEach(services.heal)
afterAll(async () => {
  await letCallsEnd()
  await services.stop()
})

const CHICKEN = '三黄鸡 1只约1kg'
const GREENS = '上海青 300g'
const ONIONS = '小葱 50g'

async function openRecipe(...foods: Partial<GoodsItem>[]) {
  const { ui } = createHost({ services, page: 'pages/subpackages/cookbook/index' })
  const { useRecipePurchase } = await import('./use-recipe-purchase')
  const { toastQueue } = await import('@/constants/common')
  const { result: flow } = await mountHook(() => useRecipePurchase(() => foods as GoodsItem[]))
  const member = await enterStore(services)
  member.cart = []
  const open = vi.fn()
  flow.selection.value = { open }
  const inCart = () => member.cart.map(({ goods_id, num }) => [goods.byId(goods_id)?.name, num])
  const toasts = () => [...ui.toasts, ...toastQueue.queue].map(({ title }) => title.replaceAll('\n', ''))
  return { flow, open, inCart, toasts }
}

const food = (name: string, fields?: Partial<GoodsItem>) => ({ goods_id: goods.byName(name)!.goods_id, ...fields })

function firstOptions({ property_list }: GoodsDetail) {
  return (property_list ?? []).map(({ goods_property_id: id, valueList: [{ property_value_id: valueId }] }) => ({ id, valueId }))
}

it('adds one of each food that can be had, with what was chosen for it', async () => {
  const { flow, open, inCart, toasts } = await openRecipe(food(CHICKEN), food(GREENS), food(ONIONS, { is_lack: 1 }), { name: '冰糖' })
  await flow.start()
  const [[chicken]] = open.mock.calls[0]
  expect([chicken.name, inCart()]).toEqual([CHICKEN, []])
  await flow.takeChoices({ [chicken.goods_id]: { ...chicken, properties: firstOptions(chicken) } })
  expect(inCart()).toEqual([[CHICKEN, 1], [GREENS, 1]])
  expect(toasts()).toEqual(['食材加购成功，调味建议按需选哦~'])
})

it('names a food that has sold out meanwhile, and adds none for a choice about it', async () => {
  const chicken = goods.byName(CHICKEN)!
  const { stock } = chicken
  chicken.stock = 0
  const { flow, open, inCart, toasts } = await openRecipe(food(CHICKEN), food(GREENS))
  await flow.start()
  const [[shown]] = open.mock.calls[0]
  chicken.stock = stock
  await flow.takeChoices({ [shown.goods_id]: { ...shown, goods_quantity: stock, properties: firstOptions(shown) } })
  expect([inCart(), toasts()[0]]).toEqual([[[GREENS, 1]], `${CHICKEN}库存不足，无法加购`])
})

it('has nothing to add when all foods are sold out', async () => {
  const { flow, toasts } = await openRecipe(food(GREENS, { is_lack: 1 }))
  await flow.start()
  expect(toasts()).toEqual(['没有可以加购的商品'])
})
