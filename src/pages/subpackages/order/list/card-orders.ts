import type { CardOrderListItem } from '@/api/order-records'
import type { Numeric } from '@/utils/numeric'
import { ElectronicCardGoodsType } from '@/constants/order'
import { formatDateTime, formatPrice } from '@/utils/format'
import { toNumber } from '@/utils/numeric'
import { isUnpaid, statusColor } from '@/utils/orders'

/** Returns when an order was made, in Unix seconds, or 0 if the service does not say. */
function readCreated(time: Numeric) {
  const text = String(time ?? '').trim()
  const seconds = text ? Math.floor(Number(text)) : 0
  return Number.isFinite(seconds) && seconds > 0 ? seconds : 0
}

export type CardActionKey = 'cancel' | 'pay' | 'delete' | 'invoice' | 'cards' | 'give' | 'look'

const ACTIONS: [CardActionKey, string, keyof CardOrderListItem][] = [
  ['cancel', '取消订单', 'status_cancel'],
  ['pay', '立即支付', 'status_pay'],
  ['delete', '删除订单', 'status_deleted'],
  ['invoice', '申请开票', 'status_invoice'],
  ['cards', '查看卡包', 'status_card'],
  ['give', '赠送好友', 'status_gift_card'],
]

function actionsOf(order: CardOrderListItem) {
  const isOpen = (flag: keyof CardOrderListItem) => Number(order[flag]) === 1
  const actions = ACTIONS.filter(([,, flag]) => isOpen(flag)).map(([key, label]) => ({ key, label }))
  return actions.length || isOpen('status_again') ? actions : [{ key: 'look' as const, label: '查看详情' }]
}

/** An order of gift cards as its row in the list shows it. */
export function describeCardOrder(order: CardOrderListItem) {
  const created = readCreated(order.created_time)
  return {
    id: String(order.order_id),
    created,
    createdText: created ? formatDateTime(created) : '',
    statusName: order.status?.name || '—',
    statusColor: isUnpaid(order) ? statusColor(order.status.code) : '',
    isUnpaid: isUnpaid(order),
    goods: (order.goods_list ?? []).map(({ pic_url, type }) => ({ pic_url, isGift: String(type) === ElectronicCardGoodsType.GIFT })),
    sum: `共${toNumber(order.goods_total_num)}件`,
    paid: `¥${formatPrice(order.real_amount)}`,
    actions: actionsOf(order),
  }
}

export type CardOrderRow = ReturnType<typeof describeCardOrder>
