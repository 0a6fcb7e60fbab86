import type { GoodsDetail } from '@/api/goods-detail'
import type { KnownGoods } from '@/store/goods-detail'
import { useQuery } from '@tanstack/vue-query'
import { computed, shallowRef, watch } from 'vue'
import { getGoodsDetail } from '@/api/goods-detail'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useTracker } from '@/hooks/page/use-tracker'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { getGoodsDetailKey, showMeanwhile } from '@/store/goods-detail'
import { getCustomer } from '@/store/shopping-context'
import { isSameId } from '@/utils/numeric'
import { queryClient, tellFirstAndLast } from '@/utils/query-client'
import { hasAnswer } from '@/utils/request/failure'
import { useOpenedGoods } from './use-opened-goods'

const LEAVE_DELAY = 800
/** Without a connection, the page closes later, because the toast has more text and disappears with the page. */
const LEAVE_DELAY_OFFLINE = 2000
/** How long details count as fresh, in ms, so that they don't load again when the page changes to the goods' own id. */
const FRESH_FOR = 1000

/**
 * What the page can show. `fromList`: only what the goods list has shown. `unknown`: the link contains no more than the
 * goods' name, so that nothing can be loaded.
 */
type GoodsState = 'loading' | 'fromList' | 'loaded' | 'failed' | 'unknown'

/** Loads the goods that the page was opened for, in the store that the link names, or else in the current one. */
export function useGoodsDetail() {
  const { options, subject, hasGoodsRef, storeId, isOpening } = useOpenedGoods()
  const { deliveryAddress, storeLoading, getShopFields } = useStoreInfo()
  const { trackGoodsDetailBrowse } = useTracker()
  const { goBack, whenOnTop } = usePageMoves()

  const lastLoaded = shallowRef<{ goods: GoodsDetail, storeId: string, customer: string }>()
  /**
   * The last details of the same goods, shown while they load again for another address or delivery type, or after a
   * guest has logged in.
   */
  const kept = computed(() => {
    const { goods, storeId: soldBy, customer } = lastLoaded.value ?? {}
    const isMeant = isSameId(goods?.goods_id, subject.goodsId) && soldBy === storeId.value
    return isMeant && (customer === 'guest' || customer === getCustomer()) ? goods : undefined
  })

  const key = computed(() => getGoodsDetailKey({ ...subject, storeId: storeId.value }))
  const query = useQuery({
    queryKey: key,
    queryFn: (context): Promise<KnownGoods> => getGoodsDetail({
      ...getShopFields(),
      store_id: storeId.value,
      goods_id: subject.goodsId || undefined,
      code: subject.code,
      minibook_goods_id: subject.oldBookId ?? undefined,
      address_id: deliveryAddress.value.id,
      business_type: subject.businessType,
    }, tellFirstAndLast(context)),
    // While there is something to show, waits for the end of a store search: the store may change the delivery type,
    // which would need a second request.
    enabled: () => !isOpening.value && hasGoodsRef.value && Boolean(storeId.value) && !(kept.value && storeLoading.value),
    staleTime: FRESH_FOR,
    meta: { isOwn: true },
  })
  const detail = computed<KnownGoods | undefined>(() => query.data.value ?? kept.value)

  const state = computed((): GoodsState => {
    if (isOpening.value)
      return 'loading'
    if (!hasGoodsRef.value)
      return 'unknown'
    if (detail.value && !detail.value.isFromList)
      return 'loaded'
    if (query.isError.value && !query.isFetching.value)
      return 'failed'
    return detail.value ? 'fromList' : 'loading'
  })

  watch(query.data, (goods) => {
    if (goods && !goods.isFromList)
      lastLoaded.value = { goods, storeId: storeId.value, customer: getCustomer() }
  })
  // Puts the kept details into the cache, where their cart count is updated, and where they stay if loading fails.
  watch([query.data, key], () => kept.value && showMeanwhile(key.value, kept.value))

  // Links may name the goods by a code or an old id. From now on, the page uses the goods' own id, as all lists do.
  watch(detail, (goods, former) => {
    if (!goods)
      return
    const goodsId = String(goods.goods_id)
    if (goodsId !== subject.goodsId) {
      queryClient.setQueryData(getGoodsDetailKey({ ...subject, storeId: storeId.value, goodsId, oldBookId: null }), goods)
      Object.assign(subject, { goodsId, oldBookId: null })
    }
    if (!former)
      trackGoodsDetailBrowse(goods)
  })

  const isFailed = () => state.value === 'failed'
  watch(isFailed, (failed) => {
    const after = hasAnswer(query.error.value) ? LEAVE_DELAY : LEAVE_DELAY_OFFLINE
    if (failed)
      whenOnTop(() => isFailed() && goBack(), { after })
  })

  /** The goods that was shown before another size was chosen. Its picture and sizes stay until that size has loaded. */
  const formerSize = shallowRef<GoodsDetail>()
  function showOther(goodsId: string) {
    formerSize.value = detail.value ?? formerSize.value
    Object.assign(subject, { goodsId: String(goodsId), code: undefined, oldBookId: null })
  }

  return { options, subject, storeId, detail, formerSize, state, refetch: query.refetch, showOther }
}

export type GoodsDetailPage = ReturnType<typeof useGoodsDetail>
