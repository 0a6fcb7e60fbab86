import { ElectronicCardGoodsType, OrderStatus, PAY_WINDOW_SECONDS } from '../../src/constants/order'
import { newOrderId, secondsOf } from './orders'

/** Cards of one kind in an order; a gift costs nothing. */
export interface CardOrderLine {
  goods_id: string
  name: string
  type: ElectronicCardGoodsType
  num: number
  /** Cents of one. */
  price: number
}

/** An order of the gift-card shop. Moments are Unix seconds. */
export interface CardOrder {
  order_id: string
  storeId: string
  created: number
  paid?: number
  canceled?: number
  isDeleted?: boolean
  /** The cards: a part of them may be for friends. */
  goods: CardOrderLine[]
  /** Cents to pay online. */
  amount: number
  /** What it is paid with. */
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
