/** Something about the customer's orders has changed: lists of them load anew. */
export const ORDER_LIST_REFRESH = 'order_list_refresh'

export interface OrderListChange {
  /** An order was cancelled before it was paid. */
  afterPendingCancel?: boolean
}

export const refreshOrderLists = (change?: OrderListChange) => uni.$emit(ORDER_LIST_REFRESH, change)

/** The customer has asked for a refund. */
export const REFUND_LIST_REFRESH = 'refund_list_refresh'

export const refreshRefundLists = () => uni.$emit(REFUND_LIST_REFRESH)

/** The home tab shows orders under way. */
export const refreshHomeOrders = () => uni.$emit('order_submit_refresh')

/** An order was paid on the cashier; names the page from which the customer came there. */
export const ORDER_PAID = 'checkoutPaySuccess'

export interface PaidOrder {
  orderId: string
  fromPage?: string
}
