/** Something about the customer's orders has changed: lists of them load anew. */
export const ORDER_LIST_REFRESH = 'order_list_refresh'

export const refreshOrderLists = () => uni.$emit(ORDER_LIST_REFRESH)
