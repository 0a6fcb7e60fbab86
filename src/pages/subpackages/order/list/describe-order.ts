import type { OrderGoodsLine, OrderListItem } from '@/api/order-records'
import { OrderKind, OrderType } from '@/constants/order'
import { describeCost, formatDateTime, formatPrice } from '@/utils/format'
import { isSameId, isSet, toNumber } from '@/utils/numeric'
import { hasMergedChildOrders, isUnpaid, statusColor } from '@/utils/orders'

/** Returns the goods of the orders that this one was split into. */
export function listChildGoods({ children_order }: Pick<OrderListItem, 'children_order'>): OrderGoodsLine[] {
  return (['delivery', 'take', 'nationwide'] as const)
    .flatMap(group => children_order?.[group]?.order_list ?? [])
    .flatMap(({ goods_list }) => goods_list ?? [])
}

/** Kinds of orders whose own goods are already included in the goods of their parts. */
const STANDS_FOR_PARTS = [OrderKind.PRE_SALE_GOODS, OrderKind.NATIONWIDE_DELIVERY]

function describePaid({ type, is_merge_pay, wxpay_amount, real_amount, real_score }: OrderListItem) {
  if (type === OrderKind.PRE_SALE_PROJECT)
    return describeCost(real_amount, real_score)
  return `¥${formatPrice(toNumber(is_merge_pay) === 1 ? wxpay_amount : real_amount)}`
}

/** An order as its row in the list shows it. */
export function describeOrder(order: OrderListItem) {
  const { type, order_type, status, store, goods_count } = order
  const childGoods = listChildGoods(order)
  const isMerged = hasMergedChildOrders(order)
  const isNationwide = type === OrderKind.NATIONWIDE_DELIVERY || toNumber(order_type) === OrderType.NATIONWIDE_DELIVERY
  const storeName = isMerged ? '' : store?.name ?? ''
  const isVoucher = type === OrderKind.PICKUP_CARD
  return {
    id: String(order.order_id),
    order,
    /** Whether the card has a title line. Merged orders have no store to name there. */
    hasTitle: Boolean(storeName) || isVoucher,
    storeName,
    isNationwide,
    delivery: isMerged || isNationwide || type === OrderKind.PRE_SALE_PROJECT ? '' : order.delivery_type_name ?? '',
    isVoucher,
    isUnpaid: isUnpaid(order),
    statusName: status?.name ?? '',
    statusColor: statusColor(status?.code),
    created: formatDateTime(status?.created_time),
    deliveryAt: toNumber(order_type) === OrderType.NATIONWIDE_DELIVERY ? '' : order.delivery_at_name ?? '',
    goods: childGoods.length && STANDS_FOR_PARTS.includes(type) ? [] : order.goods_list ?? [],
    childGoods,
    count: `共${goods_count ?? 0}${isVoucher ? '张' : '件商品'}`,
    paid: isSet(order.is_hide_button) ? '' : describePaid(order),
  }
}

export type OrderRow = ReturnType<typeof describeOrder>

/** Returns the id of the first order listed just above the one it was appended to. Both are drawn as one card. */
export function findJoined(orders: OrderListItem[], orderType: OrderType) {
  if (orderType !== OrderType.INSTANT_DELIVERY)
    return
  const joined = orders.find(({ parent_order_id }, index) =>
    isSet(parent_order_id) && isSameId(parent_order_id, orders[index + 1]?.parent_order_id))
  return joined && String(joined.order_id)
}
