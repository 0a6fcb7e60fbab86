import type { Question } from '@/components/base/ask-dialog'
import { computed } from 'vue'
import { queueToast } from '@/constants/common'
import { useCardOrderActions } from '@/hooks/order/use-card-order-actions'
import { useAppEvent } from '@/hooks/page/use-app-event'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { onReturn } from '@/hooks/page/use-page-shown'
import { usePayCountdowns } from '@/hooks/payment/use-pay-countdowns'
import { cancelUnpaidCardOrder } from '@/store/unpaid-order'
import { ORDER_PAID, refreshOrderLists } from '@/utils/order-events'
import { OWN_RECORDS_RENEWAL } from '@/utils/query-client'
import { useCardOrder } from './use-card-order'

/** The wait before the page closes, so that the customer can read the toast, in ms. */
const LEAVING_TIME = 300

/** Loads the page's order of gift cards, counts down the time to pay it, and provides the actions for its buttons. */
export function useCardOrderDetail(ask: (question: Question) => void) {
  const { orderId, order, state, reload, renew, findFresh } = useCardOrder()
  const page = usePageMoves()

  const follow = () => void reload()
  onReturn(follow)
  useAppEvent(ORDER_PAID, follow)
  useAppEvent(OWN_RECORDS_RENEWAL, follow)

  const countdowns = usePayCountdowns({
    getOrders: () => order.value?.canRunOut ? [{ order_id: orderId.value, created: order.value.created_time ?? 0 }] : [],
    async cancel({ order_id }) {
      if (!findFresh())
        return
      const isCanceled = await cancelUnpaidCardOrder(order_id, { showError: true })
      // Loads the order again after a refusal too, because it may have been paid.
      if (isCanceled !== undefined) {
        follow()
        refreshOrderLists()
      }
      return isCanceled
    },
  })

  const actions = useCardOrderActions(ask, {
    async canCancel() {
      if (!findFresh())
        await renew()
      return findFresh()?.status_cancel === 1
    },
    onCanceled: follow,
    onDeleted() {
      queueToast('已删除')
      page.goBack({ after: LEAVING_TIME })
    },
  })

  return { orderId, order, state, reload, timeLeft: computed(() => countdowns.value[orderId.value] ?? ''), actions }
}
