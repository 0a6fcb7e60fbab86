import type { MaybeRefOrGetter } from 'vue'
import { computed, toValue, watch } from 'vue'
import { DeliveryType } from '@/constants/delivery'
import { useClosingNotice } from '@/hooks/place/use-closing-notice'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useCountDown } from '@/hooks/time/use-count-down'

const SECONDS = 5

/** Shows a store's closing notice for a few seconds, once for pickup and once for delivery. */
export function useClosedTip(isPageShown: MaybeRefOrGetter<boolean>) {
  const { storeId, deliveryType } = useStoreInfo()
  const { closeNotice, closeNoticeImg, hasCountdown } = useClosingNotice(isPageShown)
  const { countDown, isPending, start, terminate } = useCountDown(SECONDS)

  const mode = computed(() => deliveryType.value === DeliveryType.SELF ? 'SELF' : 'DELIVERY')
  const dismissed = new Map<string, string>()

  function close() {
    dismissed.set(mode.value, closeNotice.value)
    terminate()
  }

  watch([closeNotice, mode, storeId, () => toValue(isPageShown), hasCountdown], ([notice, , store], [, , formerStore]) => {
    terminate()
    if (store !== formerStore)
      dismissed.clear()
    // A notice that counts the minutes until the store closes is only shown on the home page.
    if (!toValue(isPageShown) || hasCountdown.value)
      return
    if (!notice)
      dismissed.delete(mode.value)
    else if (dismissed.get(mode.value) !== notice)
      start()
  }, { immediate: true })

  watch(countDown, seconds => seconds === 0 && close())

  return { isShown: isPending, notice: closeNotice, picture: closeNoticeImg, seconds: countDown, close }
}
