import type { QueryFunctionContext } from '@tanstack/vue-query'
import type { MaybeRefOrGetter } from 'vue'
import { useQuery } from '@tanstack/vue-query'
import { computed, toValue, watch } from 'vue'
import { getClosingNotice } from '@/api/store'
import { queryClient, tellOnce } from '@/utils/query-client'
import { useClock } from '../time/use-clock'
import { useStoreInfo } from './use-store-info'

const MINUTE = 60_000
const MINUTES = /(\d+)\s*分钟/

/** The current store's notice about its closing time. The minutes in its text count down while `enabled` is true. */
export function useClosingNotice(enabled: MaybeRefOrGetter<boolean>) {
  const { storeId, deliveryType } = useStoreInfo()
  const { data, dataUpdatedAt, isFetched, refetch } = useQuery(computed(() => ({
    queryKey: ['/api/store/closingNotice', { storeId: storeId.value, deliveryType: deliveryType.value }],
    queryFn: async (context: QueryFunctionContext) => await getClosingNotice({
      store_id: String(storeId.value),
      delivery_type: deliveryType.value,
    }, tellOnce(context)) ?? null,
    enabled: Boolean(storeId.value),
  })), queryClient)

  const notice = computed(() => data.value?.close_notice ?? '')
  const minutes = computed(() => Number(MINUTES.exec(notice.value)?.[1] ?? Number.NaN))
  const hasCountdown = computed(() => !Number.isNaN(minutes.value))

  const isShown = computed(() => toValue(enabled))
  const isTicking = computed(() => isShown.value && hasCountdown.value)
  const now = useClock(() => isTicking.value)
  const minutesLeft = computed(() => {
    // `Math.max`, because the answer may be newer than the clock's last tick.
    const elapsed = Math.max(0, now.value - dataUpdatedAt.value)
    return Math.max(0, minutes.value - Math.floor(elapsed / MINUTE))
  })
  const closeNotice = computed(() => notice.value.replace(MINUTES, `${minutesLeft.value}分钟`))
  const closeNoticeImg = computed(() => data.value?.close_notice_img ?? '')

  /** Loads the notice again, unless that is already under way. */
  const fetchAgain = () => refetch({ cancelRefetch: false })

  // Not for a notice that came with 0 minutes, because the requests would never end.
  watch(() => isTicking.value && minutes.value > 0 && minutesLeft.value === 0, ranOut => ranOut && fetchAgain())
  watch(isShown, shown => shown && isFetched.value && fetchAgain())

  return { closeNotice, closeNoticeImg, hasCountdown, isFetched, refetch }
}
