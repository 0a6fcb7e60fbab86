/** Something about the customer's orders has changed: the order lists load again. */
export const ORDER_LIST_REFRESH = 'order_list_refresh'

export interface OrderListChange {
  /** An order was cancelled before it was paid. */
  afterPendingCancel?: boolean
}

export const refreshOrderLists = (change?: OrderListChange) => uni.$emit(ORDER_LIST_REFRESH, change)

/** The customer has asked for a refund. */
export const REFUND_LIST_REFRESH = 'refund_list_refresh'

export const refreshRefundLists = () => uni.$emit(REFUND_LIST_REFRESH)

/** An order was made or cancelled: the home page loads again, because it shows the orders under way. */
export const HOME_ORDERS_REFRESH = 'order_submit_refresh'

export const refreshHomeOrders = () => uni.$emit(HOME_ORDERS_REFRESH)

/** The customer's cards, address or membership have changed: an order that is being made is priced again. */
export const ORDER_ACCOUNT_REFRESH = 'order_account_refresh'

export const refreshOrderAccount = () => uni.$emit(ORDER_ACCOUNT_REFRESH)

/** An order was paid: open order pages load again. The one that `fromPage` names may show a red packet. */
export const ORDER_PAID = 'checkoutPaySuccess'

export interface OrderPayment {
  orderId: string
  fromPage?: string
}

export const tellPayment = (payment: OrderPayment) => uni.$emit(ORDER_PAID, payment)
