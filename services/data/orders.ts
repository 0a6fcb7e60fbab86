import type { PointsAccount } from './accounts'
import type { Address } from './addresses'
import type { Card } from './cards'
import type { CartLine } from './carts'
import type { Coupon } from './coupons'
import type { GoodsStock } from './goods'
import { randomInt } from 'node:crypto'
import { OrderKind, OrderListTab, OrderType } from '../../src/constants/order'
import { movePoints } from './accounts'
import { payBackToCard } from './cards'
import { sum } from './money'
import { Mode } from './stores'

/** Pieces of one goods as they were ordered. Amounts are for all pieces together, in cents. */
export interface OrderLine extends Pick<CartLine, 'cart_id' | 'goods_id' | 'num' | 'type' | 'business' | 'billId' | 'properties' | 'slot'> {
  /** The usual price, and what was paid for preparing the goods. */
  full: number
  surcharge: number
  /** What offers, points, coupons and cards took off. */
  promotionOff: number
  pointsOff: number
  couponOff: number
  cardOff: number
  /** The points paid in addition to the money. */
  points: number
  /** The pieces were bought in a flash sale, and go back into the sale if the order is cancelled. */
  isFlash?: boolean
}

/** The delivery fee: `cost` after and `full` before all reductions, in cents, and its parts as the app lists them. */
export interface OrderFee {
  cost: number
  full: number
  detail: { name: string, cost: string }[]
  discount?: { name: string, cost: string }
  coupon: { name: string, cost: string }[]
}

/** What the customer used for an order besides paying online. It is given back if the order is cancelled. */
export interface Taken {
  coupons: Coupon[]
  /** Cents by card number. */
  cards: Map<string, number>
  points: number
  /** How many different goods were bought at the taste-fresh price. */
  tastes: number
}

/** How the goods reach the customer. */
export type Way = 'rider' | 'pickup' | 'parcel' | 'at once'

export interface ReturnedGoods {
  line: OrderLine
  num: number
  cents: number
  /** The part of `cents` that goes back to cards. */
  byCards: number
  points: number
}

/** A refund that a customer has asked for, or that of a cancelled order. Amounts are in cents. */
export interface Refund {
  refund_id: string
  created: number
  goods: ReturnedGoods[]
  /** The refund for delivery and bag, if all goods go back. `feeByCards` is the part of it that goes to cards. */
  feeCents: number
  feeByCards: number
  reason: string
  desc: string
  /** Addresses of photos and videos. */
  proofs: string[]
  /** All goods of the order go back with this refund. */
  isWhole: boolean
  /** Why the store refuses it. */
  refusal?: string
  /** The points and the cards' shares have been given back. */
  isDone?: boolean
}

/** A purchase at a store's till. */
export interface TillReceipt {
  flowNo: string
  terminal: string
  /** `left`: cents that remain on a card. */
  payments: { name: string, cents: number, left?: number }[]
}

/** An order. Times are Unix seconds. Its state is not stored: `historyOf` computes it from them and the clock. */
export interface Order {
  order_id: string
  /** The order number that the customer sees. */
  code: string
  kind: OrderKind
  way: Way
  /** The id of the checkout's first order, shared by all its orders. Until they are paid, lists show only the first. */
  checkoutId: string
  /** The order that these goods were added to. */
  parentId?: string
  storeId: string
  mode: Mode
  created: number
  paid?: number
  canceled?: number
  /** When the customer confirmed that the order has arrived. */
  received?: number
  /** The store doesn't pack the order before this time. */
  packedFrom: number
  /** The booked delivery period; empty: at once. */
  advance_time: string
  /** How and when booked goods come. `kind`: 1 delivered or collected, 2 collected, 3 by parcel, 4 delivered. */
  booked?: { kind: 1 | 2 | 3 | 4, name: string, time: string }
  /** Until when goods can be added; 0: the member is not adding any. */
  deadline: number
  address?: Address
  /** The person who collects the order at the store. */
  contact: { consignee: string, mobile: string }
  /** The mobile number of the member who gets the points for the order. */
  scoreMobile: string
  memo: string
  lines: OrderLine[]
  fee: OrderFee
  /** The part of the delivery fee and the bag that cards paid, in cents. */
  feeCardOff: number
  bag: { cents: number, points: number }
  taken: Taken
  /** Cents to pay online. */
  amount: number
  /** The coupon pack that was bought. Such an order has no goods. */
  pack?: { id: string, name: string, points: number, quantity: number }
  till?: TillReceipt
  cancelReason: string
  refunds: Refund[]
  isDeleted: boolean
  /** The order is completed, and its goods (if any) were offered to the customer for evaluation. */
  isFinished?: boolean
}

/** The parts of a member that matter for orders: the orders themselves, and what the member can use for them. */
interface Buyer extends PointsAccount {
  orders: Order[]
  coupons: Coupon[]
  cards: Card[]
  /** How many more goods the member can buy at the taste-fresh price. */
  tasteFreshTimes: number
}

type Orders = Pick<Buyer, 'orders'>

export const NO_FEE: OrderFee = { cost: 0, full: 0, detail: [], coupon: [] }

export const secondsOf = (now: Date) => Math.floor(now.getTime() / 1000)

export const newOrderId = () => String(randomInt(10 ** 9, 10 ** 10))

export function newOrder(order: Pick<Order, 'created' | 'storeId'> & Partial<Order>): Order {
  const order_id = order.order_id ?? newOrderId()
  return {
    order_id,
    code: `HL${order_id}`,
    kind: OrderKind.INSTANT_DELIVERY,
    way: 'rider',
    checkoutId: order_id,
    mode: Mode.Instant,
    packedFrom: 0,
    advance_time: '',
    deadline: 0,
    contact: { consignee: '', mobile: '' },
    scoreMobile: '',
    memo: '',
    lines: [],
    fee: NO_FEE,
    feeCardOff: 0,
    bag: { cents: 0, points: 0 },
    taken: { coupons: [], cards: new Map(), points: 0, tastes: 0 },
    amount: 0,
    cancelReason: '',
    refunds: [],
    isDeleted: false,
    ...order,
  }
}

/** Finds an order of the member by its id, unless the member has deleted it. */
export function findOrder({ orders }: Orders, id: unknown) {
  return orders.find(({ order_id, isDeleted }) => order_id === String(id) && !isDeleted)
}

/** All orders that are paid with one payment, including the given one. */
export function paidTogether({ orders }: Orders, { checkoutId }: Order) {
  return orders.filter(order => order.checkoutId === checkoutId)
}

/** What the customer pays for an order and those paid together with it, in cents. */
export const amountToPay = (member: Orders, order: Order) => sum(paidTogether(member, order), ({ amount }) => amount)

export const isUnpaid = ({ paid, canceled }: Order) => !paid && !canceled

/** Marks an order and those paid together with it as paid. Returns false if it was already paid or cancelled. */
export function payOrder(member: Orders, order: Order, now: Date) {
  if (!isUnpaid(order))
    return false
  paidTogether(member, order).forEach(one => one.paid = secondsOf(now))
  return true
}

/** What the customer pays for the goods of a line, online and with cards, in cents. */
export const amountOfLine = ({ full, surcharge, promotionOff, pointsOff, couponOff }: OrderLine) => full + surcharge - promotionOff - pointsOff - couponOff

export const feesOf = ({ fee, bag }: Order) => fee.cost + bag.cents

/** The orders whose goods the customer added to this one, and which are delivered with it; without cancelled ones. */
export const addedTo = ({ orders }: Orders, { order_id }: Order) => orders.filter(({ parentId, canceled }) => parentId === order_id && !canceled)

/**
 * Cancels an order and gives back what it took from the customer. Also cancels the orders that would be paid together
 * with it or, if it is paid already, those that were added to it. Returns false if it was cancelled before.
 */
export function cancelOrder(member: Buyer, order: Order, chain: { goods: GoodsStock, clock: { now: () => Date } }, { at = secondsOf(chain.clock.now()), reason = '' } = {}) {
  if (order.canceled)
    return false
  const all = paidTogether(member, order)
  for (const one of order.paid ? [order] : all) {
    Object.assign(one, { canceled: at, cancelReason: reason, deadline: 0 })
    if (one.paid) {
      const goods = one.lines.map(line => ({ line, num: line.num, cents: amountOfLine(line), byCards: line.cardOff, points: line.points }))
      one.refunds.push({ refund_id: newOrderId(), created: at, goods, feeCents: feesOf(one), feeByCards: one.feeCardOff, reason, desc: '', proofs: [], isWhole: true, isDone: true })
    }
    one.lines.forEach(line => putBack(line, line.num, chain.goods))
    giveBack(member, one, at)
  }
  // The coupons count for the whole checkout: they come back only when all of its orders are cancelled.
  if (all.every(({ canceled }) => canceled))
    member.coupons.push(...all.flatMap(({ taken }) => taken.coupons))
  if (order.paid)
    addedTo(member, order).forEach(added => cancelOrder(member, added, chain, { at, reason }))
  return true
}

/** Puts pieces back on sale, and back into the flash sale if they were bought in one. */
function putBack({ goods_id, isFlash }: OrderLine, num: number, goods: GoodsStock) {
  const found = goods.byId(goods_id)
  if (!found)
    return
  found.stock += num
  if (isFlash && found.flash)
    found.flash.left += num
}

function giveBack(member: Buyer, { taken: { cards, points, tastes }, storeId }: Order, at: number) {
  cards.forEach((cents, number) => payBackToCard(member, number, cents, storeId, at))
  movePoints(member, points, '订单取消退回', at)
  member.tasteFreshTimes += tastes
}

const TYPES: Partial<Record<OrderKind, OrderType>> = {
  [OrderKind.PRE_SALE_GOODS]: OrderType.PRE_SALE,
  [OrderKind.PRE_SALE_PROJECT]: OrderType.SPECIAL_COUPON_PACK,
  [OrderKind.OFFLINE]: OrderType.OFFLINE,
  [OrderKind.NATIONWIDE_DELIVERY]: OrderType.NATIONWIDE_DELIVERY,
}

/** The tab of the order list that shows the order. */
export const orderTypeOf = ({ kind }: Order) => TYPES[kind] ?? OrderType.INSTANT_DELIVERY

/** The tab of the order list, by the name that checkout and the pages after a payment use for it. */
export function listTabOf({ kind }: Order) {
  if (kind === OrderKind.PRE_SALE_GOODS)
    return OrderListTab.BOOK
  return kind === OrderKind.NATIONWIDE_DELIVERY ? OrderListTab.NATIONWIDE : OrderListTab.HOUR
}

/** Whether this is an order to which the customer can add goods while the store packs it. */
export const takesMore = ({ kind, way, parentId }: Order) => kind === OrderKind.INSTANT_DELIVERY && way === 'rider' && !parentId

/** The part of an order that cards paid, in cents. */
export const cardOffOf = ({ lines, feeCardOff }: Order) => sum(lines, ({ cardOff }) => cardOff) + feeCardOff
