import type { Query, QueryKey } from '@tanstack/vue-query'
import type { GoodsItem } from '@/api/goods'
import { notifyManager } from '@tanstack/vue-query'
import { BusinessType } from '@/constants/goods'
import { TopicCardType } from '@/constants/home'
import { queryClient } from './query-client'

type GoodsLists<Name extends string> = { [name in Name]?: GoodsItem[] }

/** A card of the home feed, which shows one goods, a list of them or a topic. */
type FeedCard = GoodsItem & GoodsLists<'goods_list' | 'rank_goods_list'> & { topic_card_type?: TopicCardType }

/** Some sections of a topic come in two columns. */
type TopicSection = GoodsLists<'list' | 'left_list' | 'right_list'>

/**
 * Writes a change of a goods into every cached answer that contains it, so that all pages agree at once. This relies on
 * the keys and the shapes of these answers. If the change was made in `otherStore`, which is not the current one, only
 * that store's page of the goods shows it.
 */
export function updateGoodsInfoInCache(goodsId: number | string | null, businessType = BusinessType.ALL, patch: Partial<GoodsItem>, otherStore?: string) {
  const id = goodsId === null ? null : String(goodsId)

  function patchGoods(goods: GoodsItem) {
    if (id !== null && String(goods.goods_id) !== id)
      return goods
    const patched = { ...goods, ...patch }
    // Goods that are sent nationwide are never sold at the taste-fresh price, so these pieces don't count here.
    if (patch.cart_num && goods.business_type === BusinessType.NATIONWIDE_DELIVERY && businessType !== BusinessType.NATIONWIDE_DELIVERY)
      patched.cart_num = patch.cart_num - (patch.taste_fresh_num ?? 0)
    return patched
  }

  const patchList = (list: GoodsItem[] = []) => Array.isArray(list) ? list.map(patchGoods) : list

  function patchLists<Name extends string, Data extends GoodsLists<Name>>(data: Data, ...names: Name[]): Data {
    return { ...data, ...Object.fromEntries(names.map(name => [name, patchList(data[name])])) }
  }

  function patchCard(card: FeedCard) {
    switch (card.topic_card_type ?? TopicCardType.GOODS) {
      case TopicCardType.GOODS: return patchGoods(card)
      case TopicCardType.OFTEN_BUY: return patchLists(card, 'goods_list')
      case TopicCardType.RANK: return patchLists(card, 'rank_goods_list')
      default: return card
    }
  }

  function patchSection(section: TopicSection) {
    const columns = (['left_list', 'right_list'] as const).filter(name => section[name])
    return patchLists(section, 'list', ...columns)
  }

  const inLists = <Name extends string>(...names: Name[]) =>
    inData<GoodsLists<Name>>(data => patchLists(data, ...names))

  const families: Record<string, (query: Query) => void> = {
    '/api/goods/detail': inData(patchGoods, ([, shownId]) => String(shownId) === id),
    '/api/store/categorygoods': inLists('list'),
    '/api/store/getindexcategory': inData((cards: FeedCard[]) => cards.map(patchCard)),
    '/api/store/goodssearch': inLists('list', 'lack_list'),
    '/api/goodscollection/collectionlist/': inLists('list', 'lack_list'),
    '/api/tryactivity/goodslist': inData(patchList),
    '/api/tryactivity/goodsdetail': inData(patchGoods),
    '/api/store/getrecommendgoods': inData(patchList),
    '/api/promotionrule/promotionzone': inData(patchList),
    '/api/cart/oftenBuy': inData(patchList),
    '/api/cart/promotion': inLists('list'),
    '/api/exchangesale/exchange': inLists('list'),
    '/api/exchangesale/collect': inLists('list'),
    '/api/freesale/index': inLists('list'),
    '/api/goodsrank/queryRanks': inData((data: { ranks: { rankDetail: GoodsLists<'list'> }[] }) =>
      ({ ...data, ranks: data.ranks.map(rank => ({ ...rank, rankDetail: patchLists(rank.rankDetail, 'list') })) })),
    '/api/goodsrank/detail': inLists('list'),
    '/api/topic/index': inData((data: { category: TopicSection[] }) =>
      ({ ...data, category: data.category.map(patchSection) })),
    '/api/tastefresh/detail': inLists('goods_list'),
    '/api/tastefresh/index': inData((data: { taste_free: GoodsLists<'list'>[], prime_goods_list?: GoodsItem[] }) =>
      ({ ...patchLists(data, 'prime_goods_list'), taste_free: data.taste_free.map(group => patchLists(group, 'list')) })),
    '/api/cookbook/getdetailbyidorplandate': inLists('foods_materials', 'foods_condiment'),
    '/api/cookbook/getdetailbycookbookid': inLists('foods_materials', 'foods_condiment'),
  }
  const queryKey = otherStore ? ['/api/goods/detail', id, { storeId: otherStore }] : undefined
  notifyManager.batch(() =>
    queryClient.getQueryCache().findAll({ queryKey }).forEach(query => families[String(query.queryKey[0])]?.(query)))
}

function inData<Data>(patchData: (data: Data) => Data, isMeant: (key: QueryKey) => boolean = () => true) {
  return (query: Query) => {
    if (isMeant(query.queryKey))
      patchQuery(query, patchData)
  }
}

/** Changes the data of a cached answer, but not its age: an outdated answer stays outdated. */
function patchQuery<Data>(query: Query, patchData: (data: Data) => Data) {
  function patched(data: Data) {
    try {
      return patchData(data)
    }
    catch (error) {
      // A malformed answer stays as it is. The change in the cart has worked, and must not fail because of it.
      console.error(error)
      return data
    }
  }

  function patchEntry() {
    const data = queryClient.getQueryData<Data>(query.queryKey)
    if (data)
      query.setState({ data: patched(data) })
  }

  patchEntry()
  // A list that waits for its first answer may show the previous list's goods, which are not in its own cache entry.
  for (const observer of query.observers) {
    const { data, isPlaceholderData } = observer.getCurrentResult()
    if (isPlaceholderData)
      observer.setOptions({ ...observer.options, placeholderData: patched(data) })
  }
  // An answer that is still on its way may be from before the change.
  query.promise?.then(patchEntry, patchEntry)
}

/** Makes the goods lists of the tab pages load again: at once if a list is shown, otherwise when it is opened. */
export function invalidateTabbarPageGoodsCache() {
  const paths = ['/api/store/categorygoods', '/api/store/getindexcategory', '/api/store/getrecommendgoods', '/api/tastefresh/detail']
  paths.forEach(path => queryClient.invalidateQueries({ queryKey: [path] }))
}
