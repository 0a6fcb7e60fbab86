import { ElectronicCardGoodsType, OrderStatus, PAY_WINDOW_SECONDS } from '../../src/constants/order'
import { newOrderId, secondsOf } from './orders'

/** Gift cards of one kind in an order. Those that come free have the price 0. */
export interface CardOrderLine {
  goods_id: string
  name: string
  type: ElectronicCardGoodsType
  num: number
  /** The price of one card, in cents. */
  price: number
}

/** An order from the gift-card shop. Times are Unix seconds. */
export interface CardOrder {
  order_id: string
  storeId: string
  created: number
  paid?: number
  canceled?: number
  isDeleted?: boolean
  /** The ordered cards, and the one that comes free with a large order. */
  goods: CardOrderLine[]
  /** Cents to pay online. */
  amount: number
  /** The `PayChannel` with which the order was paid. */
  paidBy?: string
}

export function newCardOrder(order: Pick<CardOrder, 'created' | 'storeId' | 'amount'> & Partial<CardOrder>): CardOrder {
  return { order_id: newOrderId(), goods: [{ goods_id: '8801', name: '禾岚电子礼卡 100元', type: ElectronicCardGoodsType.REGULAR, num: Math.ceil(order.amount / 10_000), price: 10_000 }], ...order }
}

export function cardOrderStatus({ paid, canceled, created }: CardOrder, now: Date) {
  if (paid)
    return OrderStatus.ORDER_COMPLETED
  return canceled || created + PAY_WINDOW_SECONDS <= secondsOf(now) ? OrderStatus.ORDER_CANCELED : OrderStatus.PENDING_PAYMENT
}
