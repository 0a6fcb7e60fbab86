import type { OrderListItem } from '@/api/order-records'
import type { Numeric } from '@/utils/numeric'
import { DeliveryType } from '@/constants/delivery'
import { OrderKind, OrderStatus, OrderType } from '@/constants/order'
import { isSet, toNumber } from '@/utils/numeric'

export type ListActionKey = 'pay' | 'confirm' | 'evaluate' | 'contact' | 'append' | 'endAppend' | 'invoice' | 'receipt' | 'refund' | 'again' | 'cancel' | 'delete'

export interface ListAction {
  key: ListActionKey
  label: string
}

const PAYABLE_KINDS = [OrderKind.INSTANT_DELIVERY, OrderKind.PRE_SALE_PROJECT, OrderKind.PRE_SALE_GOODS, OrderKind.HALF_DAY_DELIVERY, OrderKind.NATIONWIDE_DELIVERY]
/** Delivery types without a "联系门店" button, because their goods never pass through the store. */
const SENT_BY_OTHERS: number[] = [DeliveryType.PRE_SALE_EXPRESS, DeliveryType.PRE_SALE_CITY]

const MOST_BUTTONS = 3

/** What can be done with an order, the most wanted first. */
function listActions(order: OrderListItem, listType: OrderType, appendState: Numeric): ListAction[] {
  const isInStore = listType === OrderType.OFFLINE
  const code = toNumber(order.status?.code)
  const rules: [ListActionKey, string, boolean][] = [
    ['pay', '立即支付', PAYABLE_KINDS.includes(order.type) && isSet(order.status_pay)],
    ['confirm', '确认收货', toNumber(order.status_confirm) === 1],
    ['evaluate', '去评价', toNumber(order.pending_evaluation_status) === 1],
    ['contact', '联系门店', !isInStore && code >= 20 && !SENT_BY_OTHERS.includes(toNumber(order.order_delivery_type)) && Boolean(order.store?.mobile)],
    ['append', '追加商品', toNumber(appendState) === 1],
    ['endAppend', '结束追加', toNumber(appendState) === 2],
    ['invoice', '申请开票', isInStore ? String(order.status?.code) === OrderStatus.ORDER_COMPLETED : isSet(order.status_invoice)],
    ['receipt', '电子小票', isInStore],
    ['refund', '售后/退款', isSet(order.status_refund)],
    ['again', '再来一单', isSet(order.status_again)],
    ['cancel', '取消订单', isSet(order.status_cancel)],
    ['delete', '删除订单', order.type !== OrderKind.PICKUP_CARD],
  ]
  return rules.filter(([,, isOffered]) => isOffered).map(([key, label]) => ({ key, label }))
}

/** Returns the buttons under an order from left to right (`shown`), and those for its "更多" menu (`more`). */
export function arrangeActions(order: OrderListItem, listType: OrderType, appendState: Numeric) {
  if (isSet(order.is_hide_button))
    return { shown: [], more: [] }
  const actions = listActions(order, listType, appendState)
  const first = actions.filter(({ key }) => key === 'append')
  const shown = [...first, ...actions.filter(action => !first.includes(action)).slice(0, MOST_BUTTONS - first.length)]
  return { shown: [...shown].reverse(), more: actions.filter(action => !shown.includes(action)) }
}
