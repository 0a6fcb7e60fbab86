import { onUnmounted, ref, watch } from 'vue'
import { DeliveryType } from '@/constants/delivery'
import { usePageShown } from '@/hooks/page/use-page-shown'
import { useDeliveryStore } from '@/store/modules/delivery'
import { TASTE_FRESH_EVENT, useTasteFreshStore } from '@/store/modules/taste-fresh'

const SHOW_DELAY = 1500

/** Shows the bar a moment after there is an offer and `canShow` is true, but never in nationwide mode. */
export function useTasteFreshBar(canShow: () => boolean) {
  const delivery = useDeliveryStore()
  const tasteFreshStore = useTasteFreshStore()
  const isPageShown = usePageShown()
  const isShown = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  const isNationwide = () => delivery.deliveryType === DeliveryType.NATIONWIDE_DELIVERY
  const mayShow = () => !isShown.value && canShow() && tasteFreshStore.tasteFresh !== null && !isNationwide()

  function tryToShow() {
    clearTimeout(timer)
    if (mayShow())
      timer = setTimeout(show, SHOW_DELAY)
  }

  function show() {
    if (!mayShow())
      return
    isShown.value = true
    uni.$off(TASTE_FRESH_EVENT)
  }

  function hide() {
    isShown.value = false
  }

  function stopWaiting() {
    clearTimeout(timer)
    uni.$off(TASTE_FRESH_EVENT, tryToShow)
  }

  watch(isPageShown, (shown) => {
    if (!shown)
      return stopWaiting()
    uni.$on(TASTE_FRESH_EVENT, tryToShow)
    tryToShow()
  }, { immediate: true })
  onUnmounted(stopWaiting)

  watch(canShow, can => can ? tryToShow() : hide())
  watch(() => delivery.deliveryType, () => isNationwide() ? hide() : tryToShow())

  return { isShown, hide }
}
