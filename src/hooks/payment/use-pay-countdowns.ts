import type { Numeric } from '@/utils/numeric'
import { computed, watch } from 'vue'
import { getPayCountdown } from '@/utils/orders'
import { twoDigits } from '@/utils/time-left'
import { usePageShown } from '../page/use-page-shown'
import { useClock } from '../time/use-clock'

interface UnpaidOrder {
  order_id: Numeric
  /** When the order was made, as a timestamp in seconds. */
  created: number
}

interface Settings<Order> {
  /** Returns the orders that wait for their payment. */
  getOrders: () => Order[]
  /** Cancels an order. Returns whether it is cancelled, or nothing while another page cancels it. */
  cancel: (order: Order) => Promise<boolean | undefined>
  onCanceled?: () => void
}

/** Counts down the time to pay while the page is shown, and cancels the orders that were not paid in time. */
export function usePayCountdowns<Order extends UnpaidOrder>({ getOrders, cancel, onCanceled }: Settings<Order>) {
  const isPageShown = usePageShown()
  const orders = computed(getOrders)
  const now = useClock(() => isPageShown.value && orders.value.length > 0)

  const countdowns = computed(() => orders.value.map((order) => {
    // `Math.max`, because an order may be newer than the clock's last tick.
    const { minutes, seconds } = getPayCountdown(order.created, Math.max(now.value, order.created * 1000))
    return { order, text: minutes || seconds ? `${twoDigits(minutes)}:${twoDigits(seconds)}` : '' }
  }))

  /** The ids of orders that this page has tried to cancel, so that it doesn't repeat a refused cancel for ever. */
  const tried = new Set<string>()

  async function giveUp(order: Order) {
    const id = String(order.order_id)
    if (tried.has(id))
      return
    tried.add(id)
    const isCanceled = await cancel(order)
    if (isCanceled)
      onCanceled?.()
    else if (isCanceled === undefined)
      tried.delete(id)
  }

  watch([countdowns, isPageShown], () => {
    if (isPageShown.value)
      countdowns.value.filter(({ text }) => !text).forEach(({ order }) => giveUp(order))
  }, { immediate: true })

  /** The time left by the order's id, as "mm:ss"; empty if it is over. */
  return computed(() => Object.fromEntries(countdowns.value.map(({ order, text }) => [String(order.order_id), text])))
}
