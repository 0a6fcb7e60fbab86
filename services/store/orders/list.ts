/*
 * Lists the member's orders, narrowed by state, kind and keyword. The filters run over all of the
 * member's orders, the matches are sorted, and only the requested page is turned into records.
 * States are worked out at the time of the call, so an order can move from one tab to another
 * without being changed.
 */
import type { CallContext, Calls } from '../../core'
import type { Order } from '../../data/orders'
import type { PageFields } from '../../records'
import { OrderStatus } from '../../../src/constants/order'
import { isUnderWay, statusOf } from '../../data/order-progress'
import { isUnpaid, orderTypeOf } from '../../data/orders'
import { pageOf } from '../../records'
import { goodsLines, listRecord } from './record'
import { hasReturnableGoods, refundObstacle } from './refundable'

export const orderListCalls: Calls = {
  'apiv1/order/lists': listOrders,
}

interface ListFields extends PageFields {
  status_select?: string
  /** The list's tab; missing if orders of every kind are wanted. */
  order_type?: number | string
  /** Stands in for a missing `order_type`, but only while `status_select` is "0" (orders in any state). */
  type?: number
  keyword?: string
}

type Filter = (order: Order, context: CallContext) => boolean

/**
 * Builds a filter that accepts an order if its present status is one of those given.
 */
const hasStatus = (...wanted: OrderStatus[]): Filter => (order, { chain }) => wanted.includes(statusOf(order, chain.clock.now()))

/**
 * The keys are the values of status_select. A value without an entry, such as "0", applies no
 * state filter at all.
 */
const FILTERS: Record<string, Filter> = {
  nopay: isUnpaid,
  wait_ship: (order, { chain }) => isUnderWay(order, chain.clock.now()),
  // Matches orders that still have at least one evaluation open for this member.
  evaluation: ({ order_id }, { chain, requireMember }) => chain.evaluations.pendingOf(requireMember().uid).some(one => one.order_id === order_id),
  complete: hasStatus(OrderStatus.ORDER_COMPLETED),
  refund: hasStatus(OrderStatus.REFUND_PROCESSING, OrderStatus.REFUND_COMPLETED),
  refund_wait: (order, { chain }) => hasReturnableGoods(order, chain.clock.now()) && statusOf(order, chain.clock.now()) !== OrderStatus.REFUND_COMPLETED,
}

function hasKeyword(order: Order, keyword: string, context: CallContext) {
  // Tries the order's code first, so the goods lines are built only if the code doesn't match.
  return order.code.includes(keyword) || goodsLines(order, context).some(({ name }) => name.includes(keyword))
}

/** The newest order first. Orders that are to be paid together are listed as one until they are paid. */
function listOrders({ status_select = '0', type, order_type = status_select === '0' ? type : undefined, keyword = '', ...page }: ListFields, context: CallContext) {
  const now = context.chain.clock.now()
  const filter = FILTERS[status_select]
  // An unpaid checkout is represented by the order whose id is also the checkout id, which
  // makeOrders gives to the first one. The keyword test comes last because it is the costliest.
  const isListed = (order: Order) => !order.isDeleted
    && (!isUnpaid(order) || order.order_id === order.checkoutId)
    && (order_type === undefined || orderTypeOf(order) === Number(order_type))
    && (!filter || filter(order, context))
    && (!keyword || hasKeyword(order, keyword, context))
  // Filtering makes a new array, so the member's own list keeps its order. The sort is stable, and
  // reversing first puts the order added later on top when two have the same creation time.
  const orders = context.requireMember().orders.filter(isListed).reverse().sort((one, other) => other.created - one.created)
  return pageOf(orders, page).map(order => ({
    ...listRecord(order, context),
    ...(status_select === 'refund_wait' && { refund_list: goodsLines(order, context), status_refund_msg: refundObstacle(order, now) }),
  }))
}
