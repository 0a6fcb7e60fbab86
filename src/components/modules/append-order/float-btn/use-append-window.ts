import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import { storeToRefs } from 'pinia'
import { computed, ref, watch } from 'vue'
import { usePageShown } from '@/hooks/page/use-page-shown'
import { useSecondsLeft } from '@/hooks/time/use-seconds-left'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { toNumber } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'
import { formatMinutes } from '@/utils/time-left'
import { whenThere } from '@/utils/when-there'
import { delayAfter, endAppend } from '../end-append'

/** Counts down the time for adding goods to a paid order, and ends the append then or when the customer wants it. */
export function useAppendWindow(onEnd: () => void) {
  const store = useAppendOrderStore()
  const { appendOrderId, addOrderData } = storeToRefs(store)
  const isPageShown = usePageShown()
  const { secondsLeft, isOver } = useSecondsLeft(() => toNumber(store.endAddOrderTimes))

  const goodsPopup = ref<PopupHandle>()
  const endPopup = ref<PopupHandle>()
  const timeOutPopup = ref<PopupHandle>()
  /** The order whose time ran out. */
  const endedOrderId = ref('')

  const timeText = computed(() => formatMinutes(secondsLeft.value))
  const delay = computed(() => delayAfter(secondsLeft.value))
  const originalOrderUrl = computed(() =>
    pageUrl('/pages/subpackages/order/order-detail', { orderId: endedOrderId.value, orderType: 1 }))

  function closePopups() {
    goodsPopup.value?.close()
    endPopup.value?.close()
  }

  function end() {
    closePopups()
    return endAppend(onEnd)
  }

  /** Ends the append, and tells the customer if it is over: the services may allow more time than is shown here. */
  async function timeOut() {
    const orderId = appendOrderId.value
    if (!orderId)
      return
    const isWanted = stillWanted(getCustomer)
    await end()
    if (appendOrderId.value || !isWanted())
      return
    endedOrderId.value = orderId
    whenThere(timeOutPopup, popup => popup.open())
  }

  /**
   * The end time, once it has passed and while the page is shown. It changes when the page is shown again, or when the
   * services send another end time: a failed end is then tried again.
   */
  const passedEnd = computed(() => isPageShown.value && isOver.value ? store.endAddOrderTimes : '')
  watch(passedEnd, passed => passed && timeOut(), { immediate: true })
  watch(isPageShown, shown => shown || closePopups())

  return { appendOrderId, addOrderData, timeText, delay, goodsPopup, endPopup, timeOutPopup, endedOrderId, originalOrderUrl, end }
}
