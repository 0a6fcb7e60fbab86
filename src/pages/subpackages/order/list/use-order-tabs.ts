import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ORDER_LIST_TABS, OrderType } from '@/constants/order'
import { openPage } from '@/utils/navigation'
import { toNumber } from '@/utils/numeric'
import { usePageOptions } from '@/utils/page-options'
import { ALL_ORDERS, leadsToAfterSales } from './status-filters'

/** The tabs for orders from the former mini program, which have none of their own. */
const LISTED_WITH: Partial<Record<OrderType, OrderType>> = {
  [OrderType.LEGACY_MINI_PROGRAM_PRE_SALE]: OrderType.PRE_SALE,
  [OrderType.LEGACY_NATIONWIDE_DELIVERY]: OrderType.NATIONWIDE_DELIVERY,
}

/** The tab, the filter and the search text that decide which orders the customer sees. */
export function useOrderTabs() {
  const options = usePageOptions()
  const orderType = ref<OrderType>()
  const orderStatus = ref(ALL_ORDERS)
  const keyword = ref('')
  const hasUnpaid = ref(false)

  onLoad(() => {
    const type: OrderType = toNumber(options.orderType)
    const wanted = LISTED_WITH[type] ?? type
    orderType.value = ORDER_LIST_TABS.some(({ key }) => Number(key) === wanted) ? wanted : OrderType.INSTANT_DELIVERY
    orderStatus.value = options.orderStatus || ALL_ORDERS
  })

  function openTab(key: string) {
    orderType.value = Number(key)
    orderStatus.value = ALL_ORDERS
    hasUnpaid.value = false
  }

  function chooseStatus(value: string) {
    if (orderType.value && leadsToAfterSales(orderType.value, value))
      openPage('/pages/subpackages/after-sales-service/index')
    else
      orderStatus.value = value
  }

  return { options, orderType, tab: computed(() => String(orderType.value)), orderStatus, keyword, hasUnpaid, openTab, chooseStatus }
}
