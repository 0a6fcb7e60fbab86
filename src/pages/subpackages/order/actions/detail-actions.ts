import type { OrderDetail } from '@/api/order-records'
import { OrderKind } from '@/constants/order'
import { isSet, toNumber } from '@/utils/numeric'

export type DetailActionKey = 'cancel' | 'invoice' | 'refund' | 'refundDetail' | 'again' | 'evaluate' | 'confirm'

const MOST_BESIDE_EVALUATION = 3

/** The buttons at the foot of an order's page. */
export function detailActions(order: OrderDetail) {
  const rules: [DetailActionKey, string, boolean][] = [
    ['cancel', '取消订单', isSet(order.status_cancel)],
    ['invoice', '申请开票', toNumber(order.status_invoice) === 1],
    ['refund', '售后/退款', isSet(order.status_refund)],
    ['refundDetail', '售后详情', isSet(order.status_refund_detail)],
    ['again', '再来一单', isSet(order.status_again) && order.type !== OrderKind.PICKUP_CARD],
    ['confirm', '确认收货', toNumber(order.status_confirm) === 1],
  ]
  const { status_pay, status_complete, express_number, status_invoice } = order
  const actions = rules.filter(([,, isOffered]) => isOffered).map(([key, label]) => ({ key, label }))
  // The bar can be there without buttons: for an unpaid order, it shows the amount.
  const hasBar = actions.length > 0 || isSet(status_pay) || isSet(status_complete) || Boolean(express_number) || isSet(status_invoice)
  if (toNumber(order.pending_evaluation_status) === 1 && actions.length <= MOST_BESIDE_EVALUATION) {
    const place = actions.findIndex(({ key }) => key === 'confirm')
    actions.splice(place < 0 ? actions.length : place, 0, { key: 'evaluate', label: '去评价' })
  }
  return { actions, hasBar }
}
