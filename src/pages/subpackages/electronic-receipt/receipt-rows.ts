import type { InStoreGoodsLine, InStoreOrder } from '@/api/in-store-records'
import type { Numeric } from '@/utils/numeric'
import { OrderStatus } from '@/constants/order'
import { readPayments } from '@/utils/card-payments'
import { formatNumber, formatPrice, formatWithLocale } from '@/utils/format'
import { isSet } from '@/utils/numeric'

/** One line of a receipt, as the page shows it and as the saved picture draws it. */
export type ReceiptRow
  = | { kind: 'pair', label: string, value: string, link?: 'points' | 'cards' }
    | { kind: 'title' | 'note', text: string }
    | { kind: 'heads' | 'rule' }
    | ({ kind: 'goods' } & ReceiptGoods)

export interface ReceiptGoods {
  name: string
  code: string
  /** Says how many pieces were returned, or is empty. */
  returned: string
  price: string
  count: string
  amount: string
  discount: string
}

const pair = (label: string, value: unknown, link?: 'points' | 'cards'): ReceiptRow => ({ kind: 'pair', label, value: String(value ?? ''), link })

const yuan = (amount?: Numeric | null) => `¥${amount ?? 0}`

function describeGoods(line: InStoreGoodsLine, isCompleted: boolean): ReceiptRow {
  return {
    kind: 'goods',
    name: line.goods_name,
    code: line.code || line.code2 || '',
    returned: isCompleted && isSet(line.refund_count) ? `退货*${formatPrice(line.refund_count)}` : '',
    price: yuan(line.current_price),
    count: formatNumber(line.count, 3),
    amount: yuan(line.real_amt),
    discount: `优惠：${yuan(line.discount_amount)}`,
  }
}

export function receiptRows(order: InStoreOrder): ReceiptRow[] {
  const isCompleted = String(order.status.code) === OrderStatus.ORDER_COMPLETED
  const { payments, byCard, isSeveral, balance } = readPayments(order.new_pay_list)
  const isKnown = Boolean(order.account_id)
  return [
    pair('门店名称：', order.store?.name),
    pair('收银机编号：', order.terminal_id),
    pair('交易流水号：', order.pay_code),
    pair('交易时间：', formatWithLocale(order.created_time, 'yyyy-MM-dd HH:mm')),
    { kind: 'title', text: '商品详情' },
    { kind: 'heads' },
    { kind: 'rule' },
    ...(order.goods_list ?? []).map(line => describeGoods(line, isCompleted)),
    { kind: 'rule' },
    pair('合计：', yuan(order.total_amount)),
    pair('应收：', yuan(order.real_amount)),
    { kind: 'title', text: '积分' },
    pair('会员卡号：', order.user?.cardnum),
    ...isKnown ? [pair('积分账号：', order.account_id)] : [],
    pair('本次积分：', isKnown ? formatPrice(order.score) : 0),
    order.current_score === null ? pair('累计积分：', '查看积分', 'points') : pair('累计积分：', formatPrice(order.current_score)),
    ...isKnown ? [] : [{ kind: 'note' as const, text: '因结算时账号未注册或未提供手机号，未累计该次积分' }],
    { kind: 'title', text: '支付方式' },
    ...payments.map(({ pay_type, money }) => pair(`${pay_type}：`, yuan(money))),
    ...byCard ? [isSeveral ? pair('卡券余额：', '多卡支付，点击查看', 'cards') : pair('卡券余额：', yuan(balance))] : [],
    ...order.bank_cardname ? [pair('支付账户：', order.bank_cardname)] : [],
    ...order.pay_tranid ? [pair('支付订单号：', order.pay_tranid)] : [],
    pair('收银员：', `${order.operator_name ?? ''}[${order.operator_id ?? ''}]`),
  ]
}
