import { OrderType } from '@/constants/order'

export interface StatusFilter {
  name: string
  value: string
}

export const ALL_ORDERS = '0'

const ALL: StatusFilter = { name: '全部', value: ALL_ORDERS }
const UNPAID: StatusFilter = { name: '待支付', value: 'nopay' }

const GOODS_FILTERS: StatusFilter[] = [
  ALL,
  UNPAID,
  { name: '待收货', value: 'wait_ship' },
  { name: '待评价', value: 'evaluation' },
  { name: '售后/退款', value: 'refund' },
]

const OTHER_FILTERS: Partial<Record<OrderType, StatusFilter[]>> = {
  [OrderType.OFFLINE]: [ALL, { name: '已完成', value: 'complete' }, { name: '退款完成', value: 'refund' }],
  [OrderType.SPECIAL_COUPON_PACK]: [ALL, UNPAID, { name: '已发券', value: 'complete' }, { name: '退款', value: 'refund' }],
  [OrderType.ELECTRONIC_CARD]: [ALL, { name: '待支付', value: '10' }, { name: '已完成', value: '70' }],
}

export const filtersOf = (orderType: OrderType) => OTHER_FILTERS[orderType] ?? GOODS_FILTERS

/** Whether a filter shows only unpaid orders. A list with such a filter tells whether there are any. */
export const isUnpaidFilter = (value: string) => value === UNPAID.value || value === '10'

/** Whether a filter opens the after-sales page instead, because refunds of these orders are listed there. */
export function leadsToAfterSales(orderType: OrderType, value: string) {
  return value === 'refund' && filtersOf(orderType) === GOODS_FILTERS
}
