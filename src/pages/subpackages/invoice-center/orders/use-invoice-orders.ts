import type { InvoiceTimeFilter } from './time-filter'
import type { InvoiceOrder } from '@/api/invoice'
import { uniqBy } from 'es-toolkit'
import { computed, ref, shallowRef, watch } from 'vue'
import { getInvoiceOrders } from '@/api/invoice'
import { useLogin } from '@/hooks/member/use-login'
import { useAppEvent } from '@/hooks/page/use-app-event'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { FIRST_CATEGORY } from '../categories'
import { INVOICE_ORDERS } from '../refresh'
import { ANY_TIME } from './time-filter'
import { useOrderSelection } from './use-order-selection'

export type InvoiceOrders = ReturnType<typeof useInvoiceOrders>

/** The orders of one kind and time for which the customer can get an invoice, and which of them are ticked. */
export function useInvoiceOrders() {
  const { isMember } = useLogin()
  const category = ref(FIRST_CATEGORY)
  const time = shallowRef(ANY_TIME)
  const queryKey = computed(() => [INVOICE_ORDERS, category.value, time.value.startTime, time.value.endTime, time.value.nearlyMonthNum])

  const list = usePagedList<InvoiceOrder, { earliest?: string, tip?: string }>({
    queryKey,
    enabled: isMember,
    async fetchPage(page, count, call) {
      const { startTime, endTime, nearlyMonthNum } = time.value
      const answer = await getInvoiceOrders({
        page,
        count,
        order_type: Number(category.value),
        start_time: startTime,
        end_time: endTime,
        nearly_month_num: nearlyMonthNum,
      }, call)
      return { list: answer?.order_list ?? [], earliest: answer?.first_order_date, tip: answer?.tip_msg }
    },
  })
  /**
   * The orders without duplicates. If a new one comes in at the top, the last order of a page comes again with the next
   * page, and would be counted and invoiced twice.
   */
  const listed = computed(() => uniqBy(list.listData.value, ({ order_id }) => String(order_id)))
  const selection = useOrderSelection(listed)

  /** The tip and the day of the first order, from the list's first page. They stay while another list loads. */
  const notes = shallowRef<{ earliest?: string, tip?: string }>({})
  watch(() => list.pages.value[0], first => first && (notes.value = first), { immediate: true })

  watch(category, selection.clear)
  useAppEvent(INVOICE_ORDERS, selection.clear)

  function filterBy(filter: InvoiceTimeFilter) {
    selection.clear()
    time.value = filter
  }

  return { isMember, category, time, queryKey, list, listed, notes, selection, filterBy }
}
