import type { CallOptions } from '@/utils/request/request'
import { computed } from 'vue'
import { getCardOrderDetail } from '@/api/gift-cards'
import { useMemberPage } from '@/hooks/member/use-member-page'
import { useAnswer } from '@/hooks/page/use-answer'
import { onReturn } from '@/hooks/page/use-page-shown'
import { withNumbers } from '@/utils/numeric'
import { getPayCountdown, isUnpaid } from '@/utils/orders'
import { usePageOptions } from '@/utils/page-options'
import { isRefusal } from '@/utils/request/failure'

async function loadOrder(order_id: string, options: CallOptions) {
  const answer = await getCardOrderDetail({ order_id }, options)
  if (!answer)
    return null
  const order = withNumbers(answer, 'created_time', 'real_amount', 'status_cancel', 'status_card', 'status_deleted', 'status_invoice', 'status_pay', 'is_support_gift')
  const { minutes, seconds } = getPayCountdown(order.created_time)
  return {
    ...order,
    /** Whether the order is unpaid and has time left. If it has none, the shop cancels the order by itself. */
    canRunOut: isUnpaid(order) && minutes + seconds > 0,
  }
}

export type CardOrder = NonNullable<Awaited<ReturnType<typeof loadOrder>>>

/** Loads the order of gift cards that the page was opened for. */
export function useCardOrder() {
  useMemberPage()
  const options = usePageOptions()
  const orderId = computed(() => (options.order_id || options.orderId || '').trim())

  let visit = 0
  let latest: { order: CardOrder, visit: number } | undefined
  onReturn(() => visit++)

  const { answer: order, ...answer } = useAnswer({
    queryKey: () => ['gift-card-order', orderId.value],
    async ask(callOptions) {
      const askedIn = visit
      const order = await loadOrder(orderId.value, callOptions).catch((error) => {
        // If the order was there before, the customer has deleted it, and only the answer to that got lost.
        if (latest && isRefusal(error))
          return null
        throw error
      })
      latest = order ? { order, visit: askedIn } : undefined
      return order
    },
    forMembers: true,
    // Every page loads the order itself, because a cached one may still be unpaid after the payment.
    reloadsOnReturn: false,
    enabled: () => Boolean(orderId.value),
  })

  return {
    orderId,
    order,
    ...answer,
    /** Returns the order unless it was requested before the customer last came back: it may have been paid since. */
    findFresh: () => latest?.visit === visit ? latest.order : undefined,
  }
}
