import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { OrderType } from '@/constants/order'
import { openPage } from '@/utils/navigation'
import { toNumber } from '@/utils/numeric'
import { usePageOptions } from '@/utils/page-options'
import { ALL_ORDERS, leadsToAfterSales } from './status-filters'

/** Which orders the customer looks at. */
export function useOrderTabs() {
  const options = usePageOptions()
  const orderType = ref<OrderType>()
  const orderStatus = ref(ALL_ORDERS)
  const keyword = ref('')
  const hasUnpaid = ref(false)

  onLoad(() => {
    orderType.value = toNumber(options.orderType) || OrderType.INSTANT_DELIVERY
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
