import type { CancelReason } from './reasons'
import { computed, ref, shallowRef } from 'vue'
import { cancelOrder, getOrderDetail } from '@/api/order'
import { useMemberPage } from '@/hooks/member/use-member-page'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useSubmit } from '@/hooks/page/use-submit'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { useTasteFreshStore } from '@/store/modules/taste-fresh'
import { describeOrderCall } from '@/store/order-call'
import { closePages } from '@/utils/navigation'
import { toNumber } from '@/utils/numeric'
import { refreshHomeOrders, refreshOrderLists } from '@/utils/order-events'
import { isUnpaid } from '@/utils/orders'
import { pageUrl, usePageOptions } from '@/utils/page-options'
import { leaveCancelled } from './cancelled-order'

/** Cancels an order. Then goes back to the page before or, if other orders were cancelled too, to the order list. */
export function useCancelOrder() {
  const options = usePageOptions()
  const page = usePageMoves()
  useMemberPage()
  const reason = shallowRef<CancelReason>()
  const memo = ref('')
  const orderId = computed(() => options.orderId ?? '')
  const orderType = computed(() => toNumber(options.orderType))

  const { answer: order, state, reload } = useAnswer({
    queryKey: () => ['order-to-cancel', orderId.value],
    ask: call => getOrderDetail(describeOrderCall(orderId.value, orderType.value), call),
    forMembers: true,
    subject: () => orderId.value,
    reloadsOnReturn: false,
  })

  function leave() {
    const below = getCurrentPages().map(({ route }) => route ?? '').reverse().slice(1)
    const way = leaveCancelled(order.value, below)
    if ('tab' in way)
      page.replaceBy(pageUrl('/pages/subpackages/order/order-list', { orderType: way.tab }))
    else
      page.whenOnTop(() => closePages(way.back))
  }

  /** Ends the append to the cancelled order, even if the request fails: the services have ended it with the order. */
  function endAppend() {
    const append = useAppendOrderStore()
    if (append.appendOrderId === orderId.value)
      append.endAppendOrder({ showError: false }).catch(append.reset)
  }

  async function send() {
    const wasUnpaid = isUnpaid(order.value)
    await cancelOrder({ order_id: orderId.value, order_type: orderType.value, cancel_reason_id: reason.value?.id, cancel_memo: memo.value })
    return wasUnpaid
  }

  const { submit, isSending } = useSubmit(send, (wasUnpaid) => {
    endAppend()
    refreshOrderLists({ afterPendingCancel: wasUnpaid })
    leave()
    refreshHomeOrders()
    useTasteFreshStore().refreshTasteFreshTimes()
  })

  return { order, state, reload, orderType, reason, memo, submit, isSending }
}
