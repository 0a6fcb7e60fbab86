import type { AfterSalesRow } from './describe-row'
import type { RefundTab } from '@/api/refund-records'
import { computed, ref } from 'vue'
import { getOrderList } from '@/api/order'
import { getRefundList } from '@/api/refund'
import { useLogin } from '@/hooks/member/use-login'
import { useAppEvent } from '@/hooks/page/use-app-event'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { REFUND_LIST_REFRESH } from '@/utils/order-events'
import { queryClient } from '@/utils/query-client'
import { describeRefund, describeRefundable } from './describe-row'

export const AFTER_SALES_TABS: { key: RefundTab, name: string }[] = [
  { key: 'refund_wait', name: '售后申请' },
  { key: 'refund_ing', name: '处理中' },
  { key: 'refund_end', name: '售后记录' },
]

/** Loads the list of the current tab: orders for a new refund request, refunds under way, or finished ones. */
export function useAfterSalesList() {
  const { isMember } = useLogin()
  const tab = ref<RefundTab>('refund_wait')
  const queryKey = computed(() => ['after-sales', tab.value])

  const list = usePagedList<AfterSalesRow>({
    queryKey,
    enabled: isMember,
    async fetchPage(page, count, options) {
      const status_select = tab.value
      const body = { page, count, status_select, type: 1 } as const
      if (status_select === 'refund_wait')
        return { list: (await getOrderList(body, options)).map(describeRefundable) }
      return { list: (await getRefundList(body, options)).map(info => describeRefund(info, status_select)) }
    },
  })

  /** Begins again at the first page. */
  const restart = () => void queryClient.resetQueries({ queryKey: queryKey.value, exact: true })
  useAppEvent(REFUND_LIST_REFRESH, restart)

  return { tab, queryKey, list, isMember }
}
