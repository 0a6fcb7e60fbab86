import type { FavouriteGoods, Favourites } from '@/api/wishes'
import type { Question } from '@/components/base/ask-dialog'
import type { LoadPhase } from '@/hooks/page/use-answer'
import { computed, ref, shallowRef } from 'vue'
import { cancelGoodsCollection } from '@/api/goods'
import { getFavourites, removeFavourites } from '@/api/wishes'
import { queueToast } from '@/constants/common'
import { BusinessType } from '@/constants/goods'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { getCustomer } from '@/store/shopping-context'
import { updateGoodsInfoInCache } from '@/utils/goods-cache'
import { stillWanted } from '@/utils/late-answers'
import { isSameId } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { queryClient } from '@/utils/query-client'

const FAVOURITES = '/api/goodscollection/collectionlist/'

/** Loads the customer's favourite goods, and lets them remove one or several at once. */
export function useFavourites(ask: (question: Question) => void) {
  const { storeId } = useStoreInfo()
  const { answer, state, retry } = useStoreAnswer({
    queryKey: () => [FAVOURITES, { storeId: storeId.value }],
    ask: call => getFavourites(storeId.value, call),
    forMembers: true,
  })
  const goodsList = computed(() => [...answer.value?.list ?? [], ...answer.value?.lack_list ?? []])

  const isManaging = ref(false)
  const picked = shallowRef(new Set<string>())
  const ids = computed(() => goodsList.value.flatMap(({ collection_id }) => collection_id ? String(collection_id) : []))
  const chosenIds = computed(() => ids.value.filter(id => picked.value.has(id)))
  const isAllChosen = computed(() => ids.value.length > 0 && chosenIds.value.length === ids.value.length)

  function manage(isOn: boolean) {
    isManaging.value = isOn
    picked.value = new Set()
  }

  const isChosen = ({ collection_id }: FavouriteGoods) => picked.value.has(String(collection_id))

  function toggle({ collection_id }: FavouriteGoods) {
    if (!collection_id)
      return
    const id = String(collection_id)
    picked.value = new Set(picked.value.has(id) ? chosenIds.value.filter(one => one !== id) : [...chosenIds.value, id])
  }

  const toggleAll = () => void (picked.value = new Set(isAllChosen.value ? [] : ids.value))

  const runAlone = oneAtATime()

  /** Removes favourites after the customer has agreed. Removing one and removing several don't block each other. */
  function askToRemove(way: 'one' | 'several', content: string, removed: FavouriteGoods[], request: () => Promise<unknown>, then = () => {}) {
    if (runAlone.isBusy(way))
      return
    ask({
      title: '确定取消收藏？',
      content,
      cancelTxt: '取消',
      confirmTxt: '确定',
      onConfirm: () => runAlone(way, async () => {
        const isWanted = stillWanted(getCustomer)
        try {
          await request()
          if (!isWanted())
            return
          queueToast('已删除')
          then()
          forget(removed)
        }
        catch (error) {
          console.error(error)
        }
      }),
    })
  }

  function askToRemoveOne(goods: FavouriteGoods) {
    const id = goods.collection_id
    if (id)
      askToRemove('one', `您确认要取消收藏${goods.name}？`, [goods], () => cancelGoodsCollection(id))
  }

  function askToRemoveChosen() {
    const chosen = chosenIds.value
    if (!chosen.length)
      return queueToast('您未勾选任何商品，无法删除！')
    askToRemove('several', `您确认要取消收藏选中的 ${chosen.length} 个商品？`, goodsList.value.filter(isChosen), () => removeFavourites(chosen), () => manage(false))
  }

  /** Removes the goods from this list, and unmarks them as favourites wherever else they are shown. */
  function forget(removed: FavouriteGoods[]) {
    const keep = (list: FavouriteGoods[]) => list.filter(one => !removed.some(({ collection_id }) => isSameId(collection_id, one.collection_id)))
    queryClient.setQueriesData<Favourites | null>({ queryKey: [FAVOURITES] }, data => data && { list: keep(data.list), lack_list: keep(data.lack_list) })
    removed.forEach(({ goods_id }) => updateGoodsInfoInCache(goods_id, BusinessType.ALL, { is_collection: 0, collection_id: undefined }))
    // An answer that is on its way may still contain the removed goods.
    if (!goodsList.value.length || queryClient.isFetching({ queryKey: [FAVOURITES] }))
      queryClient.invalidateQueries({ queryKey: [FAVOURITES] })
  }

  return {
    goodsList,
    state: computed((): LoadPhase => state.value === 'there' && !goodsList.value.length ? 'empty' : state.value),
    retry,
    isManaging: computed(() => isManaging.value && goodsList.value.length > 0),
    manage,
    isChosen,
    toggle,
    hasChosen: computed(() => chosenIds.value.length > 0),
    isAllChosen,
    toggleAll,
    askToRemoveOne,
    askToRemoveChosen,
  }
}
