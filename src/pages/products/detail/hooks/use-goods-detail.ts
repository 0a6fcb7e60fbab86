import type { GoodsDetail } from '@/api/goods-detail'
import type { Numeric } from '@/utils/numeric'
import { onLoad } from '@dcloudio/uni-app'
import { useQuery } from '@tanstack/vue-query'
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { getGoodsDetail, sceneDecode } from '@/api'
import { BusinessType } from '@/constants/goods'
import { usePageMoves } from '@/hooks/use-page-moves'
import { useStoreInfo } from '@/hooks/use-store-info'
import { useTracker } from '@/hooks/use-tracker'
import { getGoodsDetailKey, isListRecord } from '@/store/goods-detail'
import { getCustomer } from '@/store/shopping-context'
import { isSameId, toNumber } from '@/utils/numeric'
import { usePageOptions } from '@/utils/page-options'
import { queryClient, tellOnce } from '@/utils/query-client'

const LEAVE_DELAY = 800
/** A page that goes on under the goods' own id has only just loaded it. */
const FRESH_FOR = 1000
/** As old counts what the page goes on showing while it asks anew. */
const OUTDATED = 2

/** Links that the app did not build may hold these. */
const storeIdOf = (value?: Numeric) => value && !['0', 'undefined', 'null'].includes(String(value)) ? String(value) : ''

/** The goods that the page was opened for, in the store it was opened for. */
export function useGoodsDetail() {
  const options = usePageOptions()
  const { storeId: currentStoreId, deliveryAddress, storeLoading, getShopFields } = useStoreInfo()
  const { trackGoodsDetailBrowse } = useTracker()
  const { goBack, whenOnTop } = usePageMoves()

  /** Also names the goods in the cache. */
  const subject = reactive({
    goodsId: '',
    code: undefined as string | undefined,
    oldBookId: null as string | null,
    businessType: BusinessType.ALL,
  })
  const hasGoodsRef = computed(() => Boolean(subject.goodsId || subject.code || subject.oldBookId))
  const ownStoreId = ref('')
  const storeId = computed(() => ownStoreId.value || currentStoreId.value)
  const isOpening = ref(true)

  onLoad(async () => {
    const { id = '', code, goods_id, cid, name, price, scene, businessTypeFilter } = options
    Object.assign(subject, { goodsId: id, code, oldBookId: goods_id ?? null })
    ownStoreId.value = storeIdOf(options.storeId)
    if (cid)
      uni.setStorageSync('channelId', cid)
    if (scene)
      await readScene(scene)
    if (!hasGoodsRef.value && !name && !price)
      return whenOnTop(() => uni.reLaunch({ url: '/pages/index/index' }))
    subject.businessType = toNumber(businessTypeFilter)
    isOpening.value = false
  })

  async function readScene(scene: string) {
    try {
      const { code, store_id } = await sceneDecode<{ code?: string, store_id?: Numeric }>({ scene })
      subject.code = code || subject.code
      ownStoreId.value = storeIdOf(store_id) || ownStoreId.value
    }
    catch (error) {
      console.error('场景值解析失败：', error)
    }
  }

  const latest = shallowRef<{ goods: GoodsDetail, storeId: string, customer: string }>()
  /** Another place, another way of delivery or a guest's login ask for the same goods anew: until the answer comes, this is shown. */
  const kept = computed(() => {
    const { goods, storeId: soldBy, customer } = latest.value ?? {}
    const isMeant = isSameId(goods?.goods_id, subject.goodsId) && soldBy === storeId.value
    return isMeant && (customer === 'guest' || customer === getCustomer()) ? goods : undefined
  })

  const key = computed(() => getGoodsDetailKey({ ...subject, storeId: storeId.value }))
  const query = useQuery({
    queryKey: key,
    queryFn: context => getGoodsDetail({
      ...getShopFields(),
      store_id: storeId.value,
      goods_id: subject.goodsId || undefined,
      code: subject.code,
      minibook_goods_id: subject.oldBookId ?? undefined,
      address_id: deliveryAddress.value.id,
      business_type: subject.businessType,
    }, { showError: tellOnce(context).showError }),
    // The store that is being looked for may bring another way of delivery: one question is enough then.
    enabled: () => !isOpening.value && hasGoodsRef.value && Boolean(storeId.value) && !(kept.value && storeLoading.value),
    staleTime: FRESH_FOR,
  })
  const detail = computed<GoodsDetail | undefined>(() => query.data.value ?? kept.value)
  const isFailed = computed(() => query.isError.value && !detail.value)

  watch(query.data, (goods) => {
    if (goods && !isListRecord(query.dataUpdatedAt.value))
      latest.value = { goods, storeId: storeId.value, customer: getCustomer() }
  })
  // In the cache it learns what the cart takes, and stays when nothing else can be had.
  watch([query.data, key], () => query.data.value ?? queryClient.setQueryData(key.value, kept.value, { updatedAt: OUTDATED }))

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

  watch(isFailed, failed => failed && whenOnTop(() => isFailed.value && goBack(), { after: LEAVE_DELAY }))

  return {
    options,
    subject,
    storeId,
    hasGoodsRef,
    detail,
    /** All is known, not only what the list had that led here. */
    isComplete: computed(() => Boolean(detail.value) && !isListRecord(query.dataUpdatedAt.value)),
    isLoading: computed(() => isOpening.value || (hasGoodsRef.value && !detail.value)),
    isFailed,
    refetch: query.refetch,
    showOther(goodsId: string) {
      Object.assign(subject, { goodsId: String(goodsId), code: undefined, oldBookId: null })
    },
  }
}

export type GoodsDetailPage = ReturnType<typeof useGoodsDetail>
