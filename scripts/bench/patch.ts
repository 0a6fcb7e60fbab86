import type { GoodsItem } from '@/api/goods'
import { performance } from 'node:perf_hooks'
import { BusinessType } from '@/constants/goods'
import { updateGoodsInfoInCache } from '@/utils/goods-cache'
import { queryClient } from '@/utils/query-client'

const GOODS = 1000
const ROUNDS = 400
const PATCHED = '100500'

/** Creates goods with about as many fields as real ones, because patching copies all fields. */
function createList(): GoodsItem[] {
  return Array.from({ length: GOODS }, (_, index) => ({
    goods_id: String(100_000 + index),
    key_id: `1001-${index}`,
    name: `goods ${index}`,
    memo: ['fresh', '500g'],
    retail_price: '9.90',
    business_type: BusinessType.INSTANT_DELIVERY,
    is_lack: 0,
    quantity: 50,
    cart_num: 0,
  }))
}

/** The query keys of all cached lists of goods, each with a function that puts goods into an answer of that query. */
const FAMILIES: [key: string[], data: (list: GoodsItem[]) => unknown][] = [
  [['/api/store/categorygoods'], list => ({ list })],
  [['/api/store/getindexcategory'], list => list],
  [['/api/store/goodssearch'], list => ({ list, lack_list: [] })],
  [['/api/goodscollection/collectionlist/'], list => ({ list, lack_list: [] })],
  [['/api/tryactivity/goodslist', 'new_sold'], list => list],
  [['/api/store/getrecommendgoods'], list => list],
  [['/api/cart/oftenBuy'], list => list],
  [['/api/cart/promotion'], list => ({ list })],
  [['/api/exchangesale/exchange'], list => ({ list })],
  [['/api/exchangesale/collect'], list => ({ list })],
  [['/api/freesale/index'], list => ({ list })],
  [['/api/goodsrank/queryRanks'], list => ({ ranks: [{ rankDetail: { list } }] })],
  [['/api/goodsrank/detail'], list => ({ list })],
  [['/api/topic/index'], list => ({ category: [{ list }] })],
  [['/api/tastefresh/detail'], goods_list => ({ goods_list })],
  [['/api/tastefresh/index'], list => ({ taste_free: [{ list }], prime_goods_list: [] })],
  [['/api/cookbook/getdetailbyidorplandate'], foods_materials => ({ foods_materials, foods_condiment: [] })],
  [['/api/cookbook/getdetailbycookbookid'], foods_materials => ({ foods_materials, foods_condiment: [] })],
]

const median = (times: number[]) => times.sort((one, other) => one - other)[times.length >> 1]

/** Returns how many times longer it takes to patch one goods in every cached list than to copy each list once. */
export function comparePatchWithPass() {
  let lists = FAMILIES.map(([key, data]) => {
    const list = createList()
    queryClient.setQueryData(key, data(list))
    return list
  })
  const details = createList()
  details.forEach(goods => queryClient.setQueryData(['/api/goods/detail', goods.goods_id, {}], goods))
  lists.push(details)

  const passes: number[] = []
  const patches: number[] = []
  for (let count = 1; count <= ROUNDS; count++) {
    passes.push(time(() => lists = lists.map(list => list.map(goods => goods.goods_id === PATCHED ? { ...goods, cart_num: count } : goods))))
    patches.push(time(() => updateGoodsInfoInCache(PATCHED, BusinessType.INSTANT_DELIVERY, { cart_num: count })))
  }
  queryClient.clear()
  return median(patches) / median(passes)
}

function time(work: () => unknown) {
  const start = performance.now()
  work()
  return performance.now() - start
}
