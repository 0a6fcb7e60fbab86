import { ref, watch } from 'vue'
import { toNumber } from '@/utils/numeric'
import { ALL_ORDERS, isUnpaidFilter } from './status-filters'

interface Settings {
  getOrders: () => { status_pay?: unknown }[] | undefined
  getFilter: () => string
  tell: (hasUnpaid: boolean) => void
}

/**
 * Whether the customer has unpaid orders. A list filtered for other orders can't say that there are none, unless one
 * was just cancelled.
 */
export function useUnpaidFlag({ getOrders, getFilter, tell }: Settings) {
  const hasUnpaid = ref(false)
  let wasCanceled = false

  watch(getOrders, (orders) => {
    if (!orders)
      return
    const isAny = orders.some(({ status_pay }) => toNumber(status_pay as string) === 1)
    const filter = getFilter()
    if (isAny || filter === ALL_ORDERS || isUnpaidFilter(filter) || wasCanceled)
      hasUnpaid.value = isAny
    if (!isAny)
      wasCanceled = false
    tell(hasUnpaid.value)
  }, { immediate: true })

  return { hasUnpaid, noteCancel: () => void (wasCanceled = true) }
}
