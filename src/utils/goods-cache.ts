import type { QueryKey } from '@tanstack/vue-query'
import type { GoodsItem } from '@/api/goods'
import { notifyManager } from '@tanstack/vue-query'
import { BusinessType, TryActivityType } from '@/constants/goods'
import { TopicCardType } from '@/constants/home'
import { queryClient } from './query-client'

type GoodsLists<Name extends string> = { [name in Name]?: GoodsItem[] }

/** A card of the home feed: a goods, or one that holds several. */
type FeedCard = GoodsItem & GoodsLists<'goods_list' | 'rank_goods_list'> & { topic_card_type?: TopicCardType }

/** Some sections of a topic come in two columns. */
type TopicSection = GoodsLists<'list' | 'left_list' | 'right_list'>

/**
 * Writes what changed about a goods into every list that the app holds, so that all screens agree at once.
 * Each list keeps its key and its shape for that.
 */
export function updateGoodsInfoInCache(goodsId: number | string | null, businessType = BusinessType.ALL, patch: Partial<GoodsItem>) {
  const id = goodsId === null ? null : String(goodsId)

  function patchGoods(goods: GoodsItem) {
    if (id !== null && String(goods.goods_id) !== id)
      return goods
    const patched = { ...goods, ...patch }
    // What is sent nationwide is never sold at the taste-fresh price.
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

  const updateLists = <Name extends string>(path: string, ...names: Name[]) =>
    update<GoodsLists<Name>>([path], data => patchLists(data, ...names))

  notifyManager.batch(() => {
    update(['/api/goods/detail', goodsId], patchGoods)
    updateLists('/api/store/categorygoods', 'list')
    update(['/api/store/getindexcategory'], (cards: FeedCard[]) => cards.map(patchCard))
    updateLists('/api/store/goodssearch', 'list', 'lack_list')
    updateLists('/api/goodscollection/collectionlist/', 'list', 'lack_list')
    update(['/api/tryactivity/goodslist', TryActivityType.NewSold], patchList)
    update(['/api/store/getrecommendgoods'], patchList)
    update(['/api/cart/oftenBuy'], patchList)
    updateLists('/api/cart/promotion', 'list')
    updateLists('/api/exchangesale/exchange', 'list')
    updateLists('/api/exchangesale/collect', 'list')
    updateLists('/api/freesale/index', 'list')
    update(['/api/goodsrank/queryRanks'], (data: { ranks: { rankDetail: GoodsLists<'list'> }[] }) =>
      ({ ...data, ranks: data.ranks.map(rank => ({ ...rank, rankDetail: patchLists(rank.rankDetail, 'list') })) }))
    updateLists('/api/goodsrank/detail', 'list')
    update(['/api/topic/index'], (data: { category: TopicSection[] }) =>
      ({ ...data, category: data.category.map(patchSection) }))
    updateLists('/api/tastefresh/detail', 'goods_list')
    update(['/api/tastefresh/index'], (data: { taste_free: GoodsLists<'list'>[], prime_goods_list?: GoodsItem[] }) =>
      ({ ...patchLists(data, 'prime_goods_list'), taste_free: data.taste_free.map(group => patchLists(group, 'list')) }))
    updateLists('/api/cookbook/getdetailbyidorplandate', 'foods_materials', 'foods_condiment')
    updateLists('/api/cookbook/getdetailbycookbookid', 'foods_materials', 'foods_condiment')
  })
}

/** Writes new data into every entry whose key begins so; an entry stays as old, and as outdated, as it was. */
function update<Data>(queryKey: QueryKey, patchData: (data: Data) => Data) {
  queryClient.getQueryCache().findAll({ queryKey }).forEach((query) => {
    function patchEntry() {
      const { dataUpdatedAt: updatedAt, isInvalidated } = query.state
      queryClient.setQueryData<Data>(query.queryKey, data => data ? patchData(data) : undefined, { updatedAt })
      if (isInvalidated)
        query.invalidate()
    }

    patchEntry()
    // An answer that is still on its way may not know of the change.
    query.promise?.then(patchEntry, () => {})
  })
}

/** The lists of the tab pages load again: at once where one shows, else when it is opened. */
export function invalidateTabbarPageGoodsCache() {
  const paths = ['/api/store/categorygoods', '/api/store/getindexcategory', '/api/store/getrecommendgoods', '/api/tastefresh/detail']
  paths.forEach(path => queryClient.invalidateQueries({ queryKey: [path] }))
}
