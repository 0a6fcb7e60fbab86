import type { PagedListSettings } from '@/hooks/page/use-paged-list'
import type { OrderListChange } from '@/utils/order-events'
import { computed, toValue } from 'vue'
import { useLogin } from '@/hooks/member/use-login'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { queryClient } from '@/utils/query-client'
import { useUnpaidFlag } from './use-unpaid-flag'

interface OrderQuery<Order> extends Pick<PagedListSettings<Order, object>, 'queryKey' | 'fetchPage'> {
  getFilter: () => string
  tellUnpaid: (hasUnpaid: boolean) => void
}

/** The customer's orders of one kind, page by page. */
export function useOrderQuery<Order extends { status_pay?: unknown }>({ queryKey, fetchPage, getFilter, tellUnpaid }: OrderQuery<Order>) {
  const { isMember } = useLogin()
  const list = usePagedList<Order>({ queryKey, fetchPage, enabled: isMember, reloadsOnReturn: false })

  const { hasUnpaid, noteCancel } = useUnpaidFlag({
    getOrders: () => list.pages.value.length ? list.listData.value : undefined,
    getFilter,
    tell: tellUnpaid,
  })

  /** Loads the list again, beginning with its first page. */
  function refresh({ afterPendingCancel }: OrderListChange = {}) {
    if (afterPendingCancel)
      noteCancel()
    return queryClient.resetQueries({ queryKey: toValue(queryKey), exact: true })
  }

  return { list, orders: computed(() => list.listData.value), isMember, hasUnpaid, refresh }
}
