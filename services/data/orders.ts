import type { CartLine } from './carts'
import type { Chain } from './chain'
import type { Coupon } from './coupons'
import type { Member } from './members'
import { randomInt } from 'node:crypto'
import { OrderKind, OrderStatus, OrderType, PAY_WINDOW_SECONDS } from '../../src/constants/order'
import { Mode } from './stores'

/** Pieces of one goods as they were ordered; amounts in cents, for all pieces together. */
export interface OrderLine extends Pick<CartLine, 'cart_id' | 'goods_id' | 'num' | 'type' | 'business' | 'billId' | 'properties' | 'slot'> {
  /** What the pieces cost without any offer, and what promotions, coupons, cards and points paid of it. */
  full: number
  promotionOff: number
  couponOff: number
  cardOff: number
  pointsOff: number
  /** Points paid beside the money. */
  points: number
  /** Pieces that were given back. */
  returned: number
}

/** What an order took from the shelves and from the customer, to be given back when nothing comes of it. */
export interface Taken {
  coupons: Coupon[]
  /** Cents by card number. */
  cards: Map<string, number>
  points: number
}

/** One order. Moments are Unix seconds; its state follows from them and from the clock. */
export interface Order {
  order_id: string
  /** The number that the customer reads. */
  code: string
  kind: OrderKind
  /** Shared by the orders of one checkout: the id of the first of them, which stands for all until they are paid. */
  checkoutId: string
  storeId: string
  mode: Mode
  created: number
  paid?: number
  canceled?: number
  /** The customer said that it came, or collected it. */
  received?: number
  /** Nobody packs it before. */
  packedFrom: number
  /** The booked delivery period; empty: at once. */
  advance_time: string
  /** Until when goods can be added; 0: the member is not adding any. */
  deadline: number
  lines: OrderLine[]
  taken: Taken
  /** Cents to pay online. */
  amount: number
  isDeleted: boolean
}

export const secondsOf = (now: Date) => Math.floor(now.getTime() / 1000)

export const newOrderId = () => String(randomInt(10 ** 9, 10 ** 10))

export function newOrder(order: Pick<Order, 'created' | 'storeId'> & Partial<Order>): Order {
  const order_id = order.order_id ?? newOrderId()
  return {
    order_id,
    code: `HL${order_id}`,
    kind: OrderKind.INSTANT_DELIVERY,
    checkoutId: order_id,
    mode: Mode.Instant,
    packedFrom: 0,
    advance_time: '',
    deadline: 0,
    lines: [],
    taken: { coupons: [], cards: new Map(), points: 0 },
    amount: 0,
    isDeleted: false,
    ...order,
  }
}

/** The order of a member by its id alone. */
export function findOrder({ orders }: Member, id: unknown) {
  return orders.find(({ order_id, isDeleted }) => order_id === String(id) && !isDeleted)
}

/** Everything that one payment pays, the order itself included. */
export function paidTogether({ orders }: Member, { checkoutId }: Order) {
  return orders.filter(order => order.checkoutId === checkoutId)
}

/** Cents that the payment of an order takes. */
export function amountToPay(member: Member, order: Order) {
  return paidTogether(member, order).reduce((total, { amount }) => total + amount, 0)
}

export const isUnpaid = ({ paid, canceled }: Order) => !paid && !canceled

/** Marks what one payment pays as paid; false when it was paid or cancelled before. */
export function payOrder(member: Member, order: Order, now: Date) {
  if (!isUnpaid(order))
    return false
  paidTogether(member, order).forEach(one => one.paid = secondsOf(now))
  return true
}

/** Cancels an order, with all that would have been paid together, and gives back what it took; false when that was done before. */
export function cancelOrder(member: Member, order: Order, { goods, clock }: Pick<Chain, 'goods' | 'clock'>, at = secondsOf(clock.now())) {
  if (order.canceled)
    return false
  const all = order.paid ? [order] : paidTogether(member, order)
  for (const one of all) {
    one.canceled = at
    one.lines.forEach(({ goods_id, num, returned }) => {
      const found = goods.byId(goods_id)
      if (found)
        found.stock += num - returned
    })
    member.coupons.push(...one.taken.coupons)
    one.taken.cards.forEach((cents, number) => {
      const card = member.cards.find(({ card_no }) => card_no === number)
      if (card)
        card.balance = Math.round(card.balance * 100 + cents) / 100
    })
    member.score += one.taken.points
  }
  return true
}

/** Cancels what was not paid in time. */
export function dropUnpaid({ members, ...chain }: Chain) {
  const latest = secondsOf(chain.clock.now()) - PAY_WINDOW_SECONDS
  for (const member of members.all) {
    member.orders
      .filter(order => isUnpaid(order) && order.created <= latest)
      .forEach(order => cancelOrder(member, order, chain, order.created + PAY_WINDOW_SECONDS))
  }
}

type Step = [seconds: number, status: OrderStatus]

/** How long after its start an order comes into a state, the last one first. */
const INSTANT: Step[] = [[900, OrderStatus.ORDER_COMPLETED], [300, OrderStatus.DELIVERING], [60, OrderStatus.PREPARING_GOODS]]

function stepAt(steps: Step[], seconds: number) {
  const [, status] = steps.find(([from]) => seconds >= from) ?? [0, OrderStatus.PAID]
  return status
}

export function statusOf(order: Order, now: Date): OrderStatus {
  if (order.canceled)
    return OrderStatus.ORDER_CANCELED
  if (!order.paid)
    return OrderStatus.PENDING_PAYMENT
  if (order.received)
    return OrderStatus.ORDER_COMPLETED
  const seconds = secondsOf(now)
  // While goods are being added the store waits.
  if (order.deadline > seconds)
    return OrderStatus.PREPARING_GOODS
  return stepAt(INSTANT, seconds - Math.max(order.paid, order.packedFrom, order.deadline))
}

/** Whether the store still packs the order, so that goods can join it. */
export function canAppend(order: Order, now: Date) {
  return order.kind === OrderKind.INSTANT_DELIVERY && [OrderStatus.PAID, OrderStatus.PREPARING_GOODS].includes(statusOf(order, now))
}

/** The paid orders that the store still packs. */
export const openOrdersOf = ({ orders }: Member, now: Date) => orders.filter(order => !order.isDeleted && canAppend(order, now))

const TYPES: Partial<Record<OrderKind, OrderType>> = {
  [OrderKind.PRE_SALE_GOODS]: OrderType.PRE_SALE,
  [OrderKind.PRE_SALE_PROJECT]: OrderType.SPECIAL_COUPON_PACK,
  [OrderKind.OFFLINE]: OrderType.OFFLINE,
  [OrderKind.NATIONWIDE_DELIVERY]: OrderType.NATIONWIDE_DELIVERY,
}

/** The tab of the order list that holds it. */
export const orderTypeOf = ({ kind }: Order) => TYPES[kind] ?? OrderType.INSTANT_DELIVERY
