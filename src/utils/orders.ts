import type { Numeric } from './numeric'
import type { ChildOrderGroups } from '@/api/order-records'
import { CLOSED_ORDER_STATUSES, OrderKind, OrderStatus, OrderType, PAY_WINDOW_SECONDS } from '@/constants/order'
import { toNumber } from './numeric'

const GOODS_ORDER_TYPES = new Set<unknown>([
  OrderType.INSTANT_DELIVERY,
  OrderType.PRE_SALE,
  OrderKind.PRE_SALE_GOODS,
  OrderType.LEGACY_MINI_PROGRAM_PRE_SALE,
  OrderType.NATIONWIDE_DELIVERY,
  OrderType.LEGACY_NATIONWIDE_DELIVERY,
])

/** Whether orders of this type show each goods with its price and quantity. False for a type that comes as text. */
export const isGoodsOrderType = (type: unknown) => GOODS_ORDER_TYPES.has(type)

export const isUnpaid = (order?: { status?: { code?: Numeric } | null }) => String(order?.status?.code) === OrderStatus.PENDING_PAYMENT

/** Returns the colour of an order's status: red while it is unpaid, then green, and none once it is closed. */
export function statusColor(code: Numeric) {
  if (isUnpaid({ status: { code } }))
    return 'text-red'
  return CLOSED_ORDER_STATUSES.includes(String(code)) ? '' : 'text-primary'
}

/** Returns how much time is left to pay an order. `created` is when it was made, in Unix seconds. */
export function getPayCountdown(created: Numeric, now = Date.now()) {
  const seconds = Math.floor(Math.max((toNumber(created) + PAY_WINDOW_SECONDS) * 1000 - now, 0) / 1000)
  return { minutes: Math.floor(seconds / 60), seconds: seconds % 60 }
}

interface MergedOrder {
  type?: OrderKind
  order_type?: Numeric
  children_order?: ChildOrderGroups | null
}

/** Whether cancelling the order would also cancel some that the customer sees as separate orders. */
export function hasMergedChildOrders({ type, order_type, children_order }: MergedOrder) {
  if (!children_order)
    return false
  const counts = [children_order.take, children_order.delivery, children_order.nationwide]
    .map(group => group?.order_list?.length ?? 0)
    .filter(Boolean)
  const isInstant = type === OrderKind.INSTANT_DELIVERY || toNumber(order_type) === OrderType.INSTANT_DELIVERY
  return isInstant ? counts.length > 0 : counts.length > 1 || counts.some(count => count > 1)
}
