import type { CardOrderListItem, ElectronicCardOrderDetail, ElectronicCardOrderLine } from '../../src/api/order-records'
import type { CallContext } from '../core'
import type { CardOrder, CardOrderLine } from '../data/card-orders'
import type { Plain } from '../records'
import { OrderStatus } from '../../src/constants/order'
import { fileUrl } from '../core'
import { cardOrderStatus } from '../data/card-orders'
import { giftCardById } from '../data/gift-cards'
import { sum, toYuan } from '../data/money'

type Asked = Pick<CallContext, 'headers'>

const seriesOf = (goods_id: string) => giftCardById(goods_id)?.series ?? '8801'

/** The picture of a card in its own, wide shape. */
export const cardPicture = ({ headers }: Asked, goods_id: string) => fileUrl(headers, `xcx/gift-cards/${seriesOf(goods_id)}.png`)

/** The square picture of a card, for lists of goods. */
export const goodsPicture = ({ headers }: Asked, goods_id: string) => fileUrl(headers, `xcx/gift-cards/goods-${seriesOf(goods_id)}.png`)

const NAMES: Partial<Record<OrderStatus, string>> = {
  [OrderStatus.PENDING_PAYMENT]: '待支付',
  [OrderStatus.ORDER_COMPLETED]: '已完成',
  [OrderStatus.ORDER_CANCELED]: '已取消',
}

const TIPS: Partial<Record<OrderStatus, string>> = {
  [OrderStatus.ORDER_COMPLETED]: '礼卡已发放到您的礼卡卡包',
  [OrderStatus.ORDER_CANCELED]: '订单已取消，欢迎再次选购',
}

const PAY_NAMES: Record<string, string> = { 63: '微信支付', 73: '支付宝' }

function stateOf(order: CardOrder, { chain }: CallContext) {
  const code = cardOrderStatus(order, chain.clock.now())
  const isUnpaid = code === OrderStatus.PENDING_PAYMENT ? 1 : 0
  const isDone = code === OrderStatus.ORDER_COMPLETED ? 1 : 0
  return {
    order_id: order.order_id,
    created_time: String(order.created),
    status: { code, name: NAMES[code] ?? '' },
    goods_total_num: sum(order.goods, ({ num }) => num),
    real_amount: toYuan(order.amount),
    status_cancel: isUnpaid,
    status_pay: isUnpaid,
    status_deleted: isUnpaid ? 0 : 1,
    status_invoice: isDone,
    status_card: isDone,
  }
}

export function orderRecord(order: CardOrder, context: CallContext): Plain<CardOrderListItem> {
  const state = stateOf(order, context)
  return {
    ...state,
    goods_list: order.goods.map(({ goods_id, type }) => ({ goods_id, type, pic_url: goodsPicture(context, goods_id) })),
    status_gift_card: state.status_card,
    status_again: 0,
  }
}

export function lineRecord({ goods_id, name, type, num, price }: CardOrderLine, context: CallContext): ElectronicCardOrderLine {
  return { goods_id, name, type, quantity: num, retail_price: toYuan(price), specs_name: `面值${giftCardById(goods_id)?.face ?? ''}元`, pic_url: goodsPicture(context, goods_id) }
}

export function detailRecord(order: CardOrder, context: CallContext): ElectronicCardOrderDetail {
  const state = stateOf(order, context)
  const total = sum(order.goods, ({ num, price }) => num * price)
  return {
    ...state,
    status: { ...state.status, tip: TIPS[state.status.code] ?? '' },
    code: `LK${order.order_id}`,
    goods_list: order.goods.map(line => lineRecord(line, context)),
    total_goods_amount: toYuan(total),
    discount_amount: toYuan(total - order.amount),
    currency: PAY_NAMES[order.paidBy ?? ''] ?? '',
    is_support_gift: state.status_card,
    company_id: context.chain.stores.byId(order.storeId)?.company_id,
    store_id: order.storeId,
  }
}
