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
/** Why no answer came is a longer text, and a phone takes it away with the page. */
const LEAVE_DELAY_OFFLINE = 2000
/** A page that goes on under the goods' own id has only just loaded it. */
const FRESH_FOR = 1000

/**
 * What the page can show: nothing yet, what stood on the list that led here, or all.
 * `unknown` is a goods of which the link holds no more than a name.
 */
type GoodsState = 'loading' | 'fromList' | 'loaded' | 'failed' | 'unknown'

/** The goods that the page was opened for, in the store it was opened for. */
export function useGoodsDetail() {
  const { options, subject, hasGoodsRef, storeId, isOpening } = useOpenedGoods()
  const { deliveryAddress, storeLoading, getShopFields } = useStoreInfo()
  const { trackGoodsDetailBrowse } = useTracker()
  const { goBack, whenOnTop } = usePageMoves()

  const lastLoaded = shallowRef<{ goods: GoodsDetail, storeId: string, customer: string }>()
  /** Another place, another way of delivery or a guest's login ask for the same goods anew: until the answer comes, this is shown. */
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
    // The store that is being looked for may bring another way of delivery: one question is enough then.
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
  // In the cache it learns what the cart takes, and stays when nothing else can be had.
  watch([query.data, key], () => kept.value && showMeanwhile(key.value, kept.value))

  // Cards lead here by many names: from now on the page goes by the goods' id, as all lists do.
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

  /** Another size of the goods: until it has loaded, the page goes on with the picture and the sizes of this one. */
  const formerSize = shallowRef<GoodsDetail>()
  function showOther(goodsId: string) {
    formerSize.value = detail.value ?? formerSize.value
    Object.assign(subject, { goodsId: String(goodsId), code: undefined, oldBookId: null })
  }

  return { options, subject, storeId, detail, formerSize, state, refetch: query.refetch, showOther }
}

export type GoodsDetailPage = ReturnType<typeof useGoodsDetail>
