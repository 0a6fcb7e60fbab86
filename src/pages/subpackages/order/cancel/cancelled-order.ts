import type { OrderDetail, OrderGoodsLine } from '@/api/order-records'
import { OrderKind, OrderType } from '@/constants/order'
import { isUnpaid } from '@/utils/orders'
import { readOrderGroups } from '../detail/place-sections'

const isOf = ({ type, order_type }: OrderDetail, kind: number) => type === kind || order_type === kind

/** Returns the goods that are cancelled. An unpaid order is cancelled with all its parts, so theirs are included. */
export function listCancelledGoods(order: OrderDetail): OrderGoodsLine[] {
  const own = order.goods_list ?? []
  const parts = Object.values(readOrderGroups(order)).flat().flatMap(({ goods_list }) => goods_list ?? [])
  if (!isUnpaid(order) || !parts.length)
    return own
  const isSum = order.type === OrderKind.PRE_SALE_GOODS || order.type === OrderKind.NATIONWIDE_DELIVERY
  return [...isSum ? [] : own, ...parts]
}

/** Whether other orders, which the order list shows separately, were cancelled together with this one. */
function tookOthers(order: OrderDetail) {
  const groups = readOrderGroups(order)
  const counts = Object.values(groups).map(({ length }) => length)
  if (isOf(order, OrderKind.NATIONWIDE_DELIVERY))
    return groups.nationwide.length > 1
  if (!isOf(order, OrderKind.PRE_SALE_GOODS) && isOf(order, OrderKind.INSTANT_DELIVERY))
    return counts.some(Boolean)
  return counts.filter(Boolean).length > 1 || counts.some(count => count > 1)
}

function tabOf(order: OrderDetail) {
  if (order.type === OrderKind.PRE_SALE_GOODS)
    return OrderType.PRE_SALE
  return isOf(order, OrderKind.NATIONWIDE_DELIVERY) ? OrderType.NATIONWIDE_DELIVERY : OrderType.INSTANT_DELIVERY
}

/**
 * Returns where the customer goes after the cancel: `back` by so many pages, or to an order list that opens at `tab`.
 * `below` contains the routes of the pages below, the topmost first.
 */
export function leaveCancelled(order: OrderDetail | undefined, below: string[]): { back: number } | { tab: OrderType } {
  const isList = (route = '') => route.includes('order-list')
  if (!order || !tookOthers(order) || isList(below[0]))
    return { back: 1 }
  if (below[0]?.includes('order-detail') && isList(below[1]))
    return { back: 2 }
  return { tab: tabOf(order) }
}
