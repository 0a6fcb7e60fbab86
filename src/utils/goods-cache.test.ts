import type { GoodsItem } from '@/api/goods'
import { expect, it, vi } from 'vitest'
import { BusinessType } from '@/constants/goods'

async function openCache() {
  const { queryClient } = await import('./query-client')
  const cache = await import('./goods-cache')
  return { queryClient, ...cache }
}

const other: GoodsItem = { goods_id: '13', cart_num: 1 }
const goods: GoodsItem = { goods_id: '12', name: '菠菜', cart_num: 0 }
const patched = { ...goods, cart_num: 3, taste_fresh_num: 1 }

/** The key of each family of queries, and its data with the given goods in every place where a goods can be. */
const FAMILIES: [key: unknown[], data: (goods: GoodsItem) => unknown][] = [
  [['/api/goods/detail', '12', {}], one => one],
  [['/api/store/categorygoods', {}], one => ({ page: 1, list: [other, one] })],
  [['/api/store/getindexcategory'], one => [
    one,
    { ...one, topic_card_type: 1 },
    { topic_card_type: 2, goods_id: '12', cart_num: 0 },
    { topic_card_type: 3, rank_goods_list: [one, other] },
    { topic_card_type: 4, goods_list: [one, other] },
  ]],
  [['/api/store/goodssearch'], one => ({ list: [one], lack_list: [one] })],
  [['/api/goodscollection/collectionlist/'], one => ({ list: [one], lack_list: [one] })],
  [['/api/tryactivity/goodslist', 'new_sold', {}], one => [one, other]],
  [['/api/tryactivity/goodslist', 'first_sale', {}], one => [one]],
  [['/api/tryactivity/goodsdetail', {}], one => one],
  [['/api/store/getrecommendgoods', {}], one => [one, other]],
  [['/api/cart/oftenBuy'], one => [one]],
  [['/api/promotionrule/promotionzone', {}], one => [one, other]],
  [['/api/cart/promotion'], one => ({ list: [one] })],
  [['/api/exchangesale/exchange'], one => ({ list: [one] })],
  [['/api/exchangesale/collect'], one => ({ list: [one] })],
  [['/api/freesale/index'], one => ({ list: [one] })],
  [['/api/goodsrank/queryRanks', {}], one => ({ mainConfig: [], ranks: [{ goods_tag_id: '1', rankDetail: { config: {}, list: [one] } }] })],
  [['/api/goodsrank/detail', {}], one => ({ config: {}, list: [other, one] })],
  [['/api/topic/index'], one => ({ category: [{ list: [one] }, { list: [], left_list: [one], right_list: [one] }] })],
  [['/api/tastefresh/detail'], one => ({ goods_list: [one] })],
  [['/api/tastefresh/index'], one => ({ taste_free: [{ list: [one] }], prime_goods_list: [one] })],
  [['/api/cookbook/getdetailbyidorplandate'], one => ({ foods_materials: [one], foods_condiment: [one] })],
  [['/api/cookbook/getdetailbycookbookid'], one => ({ foods_materials: [one], foods_condiment: [one] })],
]

it('changes a goods in all families, wherever it stands, and nothing else', async () => {
  const { queryClient, updateGoodsInfoInCache } = await openCache()
  FAMILIES.forEach(([key, data]) => queryClient.setQueryData(key, data(goods)))
  const elsewhere = ['/api/store/storegoods']
  queryClient.setQueryData(elsewhere, [goods])

  updateGoodsInfoInCache(12, BusinessType.INSTANT_DELIVERY, { cart_num: 3, taste_fresh_num: 1 })

  FAMILIES.forEach(([key, data]) => expect(queryClient.getQueryData(key), String(key[0])).toEqual(data(patched)))
  expect(queryClient.getQueryData(elsewhere)).toEqual([goods])
})

it('empties the cart everywhere but in the details', async () => {
  const { queryClient, updateGoodsInfoInCache } = await openCache()
  queryClient.setQueryData(['/api/goods/detail', '13'], other)
  queryClient.setQueryData(['/api/cart/oftenBuy'], [goods, other])
  queryClient.setQueryData(['/api/store/categorygoods'], {})
  updateGoodsInfoInCache(null, undefined, { cart_num: 0 })
  expect(queryClient.getQueryData(['/api/goods/detail', '13'])).toEqual(other)
  expect(queryClient.getQueryData(['/api/cart/oftenBuy'])).toEqual([goods, { ...other, cart_num: 0 }])
  expect(queryClient.getQueryData(['/api/store/categorygoods'])).toEqual({ list: [] })
})

it.each([
  [BusinessType.INSTANT_DELIVERY, { cart_num: 3, taste_fresh_num: 1 }, 2],
  [BusinessType.INSTANT_DELIVERY, { cart_num: 3 }, 3],
  [BusinessType.INSTANT_DELIVERY, { cart_num: 0, taste_fresh_num: 1 }, 0],
  [BusinessType.NATIONWIDE_DELIVERY, { cart_num: 3, taste_fresh_num: 1 }, 3],
])('counts what goes nationwide after a change of kind %i by %o: %i', async (businessType, patch, expected) => {
  const { queryClient, updateGoodsInfoInCache } = await openCache()
  const key = ['/api/cart/oftenBuy']
  queryClient.setQueryData(key, [{ ...goods, business_type: BusinessType.NATIONWIDE_DELIVERY }])
  updateGoodsInfoInCache('12', businessType, patch)
  expect(queryClient.getQueryData(key)).toMatchObject([{ ...patch, cart_num: expected }])
})

it('changes the other lists when one has a broken answer', async () => {
  const { queryClient, updateGoodsInfoInCache } = await openCache()
  queryClient.setQueryData(['/api/goodsrank/queryRanks'], { ranks: null })
  queryClient.setQueryData(['/api/cart/oftenBuy'], [goods])
  updateGoodsInfoInCache('12', undefined, { cart_num: 3 })
  expect(queryClient.getQueryData(['/api/goodsrank/queryRanks'])).toEqual({ ranks: null })
  expect(queryClient.getQueryData(['/api/cart/oftenBuy'])).toEqual([{ ...goods, cart_num: 3 }])
})

it('makes no list look newer than it is', async () => {
  const { queryClient, updateGoodsInfoInCache, invalidateTabbarPageGoodsCache } = await openCache()
  const key = ['/api/store/getrecommendgoods']
  queryClient.setQueryData(key, [goods], { updatedAt: 5000 })
  invalidateTabbarPageGoodsCache()
  updateGoodsInfoInCache('12', undefined, { cart_num: 3 })
  expect(queryClient.getQueryState(key)).toMatchObject({ data: [{ cart_num: 3 }], dataUpdatedAt: 5000, isInvalidated: true })
})

it('corrects an answer that was on its way when the cart changed', async () => {
  const { queryClient, updateGoodsInfoInCache } = await openCache()
  const key = ['/api/store/getrecommendgoods']
  let answer = (_: GoodsItem[]) => {}
  const loading = queryClient.fetchQuery({ queryKey: key, queryFn: () => new Promise<GoodsItem[]>(resolve => answer = resolve) })
  await vi.waitFor(() => expect(queryClient.isFetching()).toBe(1))
  updateGoodsInfoInCache('12', undefined, { cart_num: 3 })
  answer([goods, other])
  await loading
  expect(queryClient.getQueryData(key)).toEqual([{ ...goods, cart_num: 3 }, other])
})
