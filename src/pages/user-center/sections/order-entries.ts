import type { MemberRank } from '@/api/member'
import type { OrderCounters } from '@/api/member-tab'
import type { Numeric } from '@/utils/numeric'
import { appConfig } from '@/constants/app'
import { OrderListTab, OrderType } from '@/constants/order'
import { pageUrl } from '@/utils/page-options'

export interface OrderEntry {
  text: string
  icon: string
  count?: Numeric
  page: string
}

const defaultIcon = (name: string) => `${appConfig.imageUrl}/imgs/user-center/${name}.png`

const LIST_TYPES: Partial<Record<OrderListTab, OrderType>> = {
  [OrderListTab.BOOK]: OrderType.PRE_SALE,
  [OrderListTab.NATIONWIDE]: OrderType.NATIONWIDE_DELIVERY,
}

function orderList(orderStatus: string, tab?: OrderListTab) {
  return pageUrl('/pages/subpackages/order/order-list', { orderStatus, orderType: (tab && LIST_TYPES[tab]) ?? OrderType.INSTANT_DELIVERY })
}

/** Returns the buttons that lead to the customer's orders. `rank` is a member level, which can have its own icons. */
export function listOrderEntries(counters: OrderCounters = {}, rank?: MemberRank): OrderEntry[] {
  return [
    {
      text: '待支付',
      icon: rank?.icon_wait_pay || defaultIcon('pending-payment'),
      count: counters.pending_payment_num,
      page: orderList('nopay', counters.pending_payment_tab),
    },
    {
      text: '待收货',
      icon: rank?.icon_wait_receive || defaultIcon('pending-receipt'),
      count: counters.to_be_received_num,
      page: orderList('wait_ship', counters.to_be_received_tab),
    },
    {
      text: '待评价',
      icon: rank?.icon_wait_comment || defaultIcon('pending-evaluation'),
      count: counters.pending_evaluation_count,
      page: '/pages/subpackages/evaluation/index',
    },
    {
      text: '售后服务',
      icon: rank?.icon_after_sale || defaultIcon('refunding'),
      count: counters.after_sale_num,
      page: '/pages/subpackages/after-sales-service/index',
    },
    {
      text: '全部订单',
      icon: rank?.icon_all_orders || defaultIcon('all-orders'),
      page: orderList('0'),
    },
  ]
}
