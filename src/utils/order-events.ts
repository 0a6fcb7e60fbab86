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
export const HOME_ORDERS_REFRESH = 'order_submit_refresh'

export const refreshHomeOrders = () => uni.$emit(HOME_ORDERS_REFRESH)

/** What an order can be paid with, or who gets it, has changed: an order that is being made is priced anew. */
export const ORDER_ACCOUNT_REFRESH = 'order_account_refresh'

export const refreshOrderAccount = () => uni.$emit(ORDER_ACCOUNT_REFRESH)

/** An order was paid on the cashier; names the page from which the customer came there. */
export const ORDER_PAID = 'checkoutPaySuccess'

export interface OrderPayment {
  orderId: string
  fromPage?: string
}

export const tellPayment = (payment: OrderPayment) => uni.$emit(ORDER_PAID, payment)
