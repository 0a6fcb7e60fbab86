import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import { onHide } from '@dcloudio/uni-app'
import { onUnmounted, ref } from 'vue'

/** How long the popup takes to slide away, in ms. The cart's bar stays above it until then. */
const SLIDING = 300

/** The sheet that explains the cart's total, and the one that explains its delivery fee. */
export function useAmountDetail() {
  const amountPopup = ref<PopupHandle>()
  const feePopup = ref<{ open: (note?: string, withBottomSpace?: boolean) => void, close: () => void }>()
  const isDetailOpen = ref(false)
  let closing: ReturnType<typeof setTimeout> | undefined

  function letBarBack() {
    clearTimeout(closing)
    closing = setTimeout(() => isDetailOpen.value = false, SLIDING)
  }

  function closeAmountDetail() {
    if (!isDetailOpen.value)
      return
    amountPopup.value?.close()
    feePopup.value?.close()
    letBarBack()
  }

  function toggleAmountDetail() {
    if (isDetailOpen.value)
      return closeAmountDetail()
    clearTimeout(closing)
    isDetailOpen.value = true
    amountPopup.value?.open()
  }

  const explainFee = (note: string, withBottomSpace = false) => feePopup.value?.open(note, withBottomSpace)

  onHide(closeAmountDetail)
  onUnmounted(() => clearTimeout(closing))

  return { amountPopup, feePopup, isDetailOpen, toggleAmountDetail, closeAmountDetail, letBarBack, explainFee }
}
