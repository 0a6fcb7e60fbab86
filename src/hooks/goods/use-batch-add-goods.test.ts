import type { GoodsItem } from '@/api/goods'
import { beforeEach, expect, it, vi } from 'vitest'
import { createHost, enterStore, letCallsEnd, mountHook, openServices } from '../../../tests/host'
import { DeliveryType } from '../../constants/delivery'
import { createBatchAddEntry, toGoodsToAdd } from '../../utils/batch-add'

const services = await openServices()
const [member] = services.chain.members.all

beforeEach(() => {
  member.cart.length = 0
})

const GREENS = '西兰花 350g'
const CHICKEN = '三黄鸡 1只约1kg'
const TOAST = '北海道吐司 400g'
const BANANAS = '高山香蕉 750g'

const LIST = ['/api/store/getrecommendgoods']
const idOf = (name: string) => services.chain.goods.all.find(goods => goods.name === name)?.goods_id ?? name

/** Opens store 1001 for a member. `shownCounts` returns how many pieces a list of the added goods shows. */
async function openShop() {
  const host = createHost({ services, page: 'pages/index/index' })
  const { useBatchAddGoods } = await import('./use-batch-add-goods')
  const { result, queryClient } = await mountHook(useBatchAddGoods)
  await enterStore(services, DeliveryType.HELAN_DELIVERY, member)
  await letCallsEnd()
  const { checkSpecification, batchAddGoods } = result

  /** Adds the given number of pieces of each goods, as a page does. */
  async function add(pieces: Record<string, number>) {
    const [goods] = await checkSpecification(Object.keys(pieces).map(idOf))
    queryClient.setQueryData<GoodsItem[]>(LIST, goods)
    return batchAddGoods(goods.map(one => toGoodsToAdd(createBatchAddEntry(one, pieces[one.name ?? '']))))
  }
  const shownCounts = () => queryClient.getQueryData<GoodsItem[]>(LIST)?.map(({ cart_num }) => cart_num)
  return { host, ...result, add, shownCounts }
}

const inCart = () => member.cart.map(({ num }) => num)

it('gives the goods as they are sold now, and those with a choice', async () => {
  const { checkSpecification, host } = await openShop()
  const [goods, toChoose] = await checkSpecification([GREENS, TOAST, 'gone', CHICKEN].map(idOf))
  const batch = `${idOf(TOAST)}9`
  expect(goods.map(({ goods_id }) => goods_id)).toEqual([idOf(GREENS), batch, idOf(CHICKEN)])
  expect(toChoose.map(({ goods_id }) => goods_id)).toEqual([batch, idOf(CHICKEN)])
  expect(host.ui.loading).toBeNull()
})

it('asks for nothing when there is nothing to add', async () => {
  const { checkSpecification, host } = await openShop()
  await expect(checkSpecification([])).rejects.toThrow('没有商品')
  expect(host.ui.toasts.map(({ title }) => title)).toEqual(['没有可以加购的商品'])
  const { useTokenStore } = await import('@/store/modules/token')
  useTokenStore().clearToken()
  await expect(checkSpecification([])).rejects.toThrow('未登录')
  expect(host.ui.toasts).toHaveLength(1)
  expect(services.callsTo('api/goods/batchdetail')).toEqual([])
})

it('shows on the lists what the cart holds then', async () => {
  const { add, shownCounts, checkPopupQueue } = await openShop()
  expect(await add({ [GREENS]: 2, [BANANAS]: 1 })).toBe(true)
  expect([inCart(), shownCounts()]).toEqual([[2, 1], [2, 1]])
  expect(await add({ [GREENS]: 3 })).toBe(true)
  expect([inCart(), shownCounts()]).toEqual([[5, 1], [5]])
  expect(checkPopupQueue()).toBeUndefined()
  expect(services.callsTo('api/cart/batchaddgoods').at(-1)?.body).toMatchObject({
    goods_quantity_list: [expect.not.objectContaining({ cartNumber: expect.anything() })],
  })
})

it('names what was not added: first what is sold out, then what is limited', async () => {
  const { add, shownCounts, checkPopupQueue } = await openShop()
  await add({ [BANANAS]: 1 })
  expect(await add({ [BANANAS]: 1, [GREENS]: 2, '肥牛卷 250g': 98 })).toBe(false)
  expect([inCart(), shownCounts()]).toEqual([[1, 2], [1, 2, 0]])
  expect([checkPopupQueue(), checkPopupQueue(), checkPopupQueue()]).toEqual([
    ['以下商品已售罄，未加入购物车', [expect.objectContaining({ name: '肥牛卷 250g' })]],
    ['以下商品超出限购数量', [expect.objectContaining({ name: BANANAS })]],
    undefined,
  ])
})

it('counts the cart again after a failure', async () => {
  const { add, checkPopupQueue, host } = await openShop()
  services.fail('store', 'api/cart/batchaddgoods', { kind: 'refusal', errno: '1', errmsg: '系统繁忙' })
  services.received.length = 0
  await expect(add({ [GREENS]: 1 })).rejects.toThrow('批量加购失败')
  await vi.waitFor(() => expect(services.callsTo('api/cart/goodsnum')).toHaveLength(1))
  expect([host.ui.loading, checkPopupQueue()]).toEqual([null, undefined])
})

it('tells nobody else what was not added', async () => {
  const { add, shownCounts, checkPopupQueue } = await openShop()
  const { useTokenStore } = await import('@/store/modules/token')
  const refused = { goods_id: idOf(GREENS), cart_quantity: 7 }
  services.fail('store', 'api/cart/batchaddgoods', {
    kind: 'answer',
    data: { less_quantity_info: [refused], max_buy_number_info: [] },
    meanwhile: () => useTokenStore().clearToken(),
  })
  await expect(add({ [GREENS]: 1 })).rejects.toThrow()
  expect([shownCounts(), checkPopupQueue()]).toEqual([[0], undefined])
})
