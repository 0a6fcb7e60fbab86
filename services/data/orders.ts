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

/** Pieces of one goods as they were ordered. Amounts are cents for all pieces together. */
export interface OrderLine extends Pick<CartLine, 'cart_id' | 'goods_id' | 'num' | 'type' | 'business' | 'billId' | 'properties' | 'slot'> {
  /** The usual price, and what was paid for preparing the goods. */
  full: number
  surcharge: number
  /** What offers, points, coupons and cards took off. */
  promotionOff: number
  pointsOff: number
  couponOff: number
  cardOff: number
  /** Points paid beside the money. */
  points: number
  /** It took its share of a flash sale. */
  isFlash?: boolean
}

/** What bringing the goods costs, in cents after all reductions, with its parts as they are shown. */
export interface OrderFee {
  cost: number
  full: number
  detail: { name: string, cost: string }[]
  discount?: { name: string, cost: string }
  coupon: { name: string, cost: string }[]
}

/** What an order took from the customer beside money, to be given back when nothing comes of it. */
export interface Taken {
  coupons: Coupon[]
  /** Cents by card number. */
  cards: Map<string, number>
  points: number
  /** Chances to try goods for less. */
  tastes: number
}

/** How the goods reach the customer. */
export type Way = 'rider' | 'pickup' | 'parcel' | 'at once'

export interface ReturnedGoods {
  line: OrderLine
  num: number
  cents: number
  /** Cents of it that go back to cards. */
  byCards: number
  points: number
}

/** Goods that a customer wants to give back, and what came of it. Amounts are cents. */
export interface Refund {
  refund_id: string
  created: number
  goods: ReturnedGoods[]
  /** For the delivery and the bag, when everything goes back; a part of it to cards. */
  feeCents: number
  feeByCards: number
  reason: string
  desc: string
  /** Addresses of photos and videos. */
  proofs: string[]
  /** Everything of the order goes back at once. */
  isWhole: boolean
  /** Why the store refuses it. */
  refusal?: string
  /** The customer has back what was taken. */
  isDone?: boolean
}

/** A purchase at a store's till. */
export interface TillReceipt {
  flowNo: string
  terminal: string
  /** `left`: cents that remain on a card. */
  payments: { name: string, cents: number, left?: number }[]
}

/** One order. Moments are Unix seconds; its state follows from them and from the clock. */
export interface Order {
  order_id: string
  /** The number that the customer reads. */
  code: string
  kind: OrderKind
  way: Way
  /** Shared by the orders of one checkout: the id of the first of them, which stands for all until they are paid. */
  checkoutId: string
  /** The order that these goods were added to. */
  parentId?: string
  storeId: string
  mode: Mode
  created: number
  paid?: number
  canceled?: number
  /** The customer said that it came. */
  received?: number
  /** Nobody packs it before. */
  packedFrom: number
  /** The booked delivery period; empty: at once. */
  advance_time: string
  /** How and when booked goods come: 1 delivered or collected, 2 collected, 3 by parcel, 4 delivered. */
  booked?: { kind: 1 | 2 | 3 | 4, name: string, time: string }
  /** Until when goods can be added; 0: the member is not adding any. */
  deadline: number
  address?: Address
  /** Who collects it. */
  contact: { consignee: string, mobile: string }
  /** Collects its points. */
  scoreMobile: string
  memo: string
  lines: OrderLine[]
  fee: OrderFee
  /** Cents of the fee and the bag that cards paid. */
  feeCardOff: number
  bag: { cents: number, points: number }
  taken: Taken
  /** Cents to pay online. */
  amount: number
  /** Coupons that were bought as a pack, in place of goods. */
  pack?: { id: string, name: string, points: number, quantity: number }
  till?: TillReceipt
  cancelReason: string
  refunds: Refund[]
  isDeleted: boolean
  /** Its customer was asked what they think of it. */
  isFinished?: boolean
}

/** Who orders, with all that can pay for it. */
interface Buyer extends PointsAccount {
  orders: Order[]
  coupons: Coupon[]
  cards: Card[]
  /** Offers at a taster's price that wait to be used. */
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

/** The order of a member by its id alone. */
export function findOrder({ orders }: Orders, id: unknown) {
  return orders.find(({ order_id, isDeleted }) => order_id === String(id) && !isDeleted)
}

/** Everything that one payment pays, the order itself included. */
export function paidTogether({ orders }: Orders, { checkoutId }: Order) {
  return orders.filter(order => order.checkoutId === checkoutId)
}

/** Cents that the payment of an order takes. */
export const amountToPay = (member: Orders, order: Order) => sum(paidTogether(member, order), ({ amount }) => amount)

export const isUnpaid = ({ paid, canceled }: Order) => !paid && !canceled

/** Marks what one payment pays as paid; false when it was paid or cancelled before. */
export function payOrder(member: Orders, order: Order, now: Date) {
  if (!isUnpaid(order))
    return false
  paidTogether(member, order).forEach(one => one.paid = secondsOf(now))
  return true
}

/** What an order's goods cost its customer, online and by cards. */
export const amountOfLine = ({ full, surcharge, promotionOff, pointsOff, couponOff }: OrderLine) => full + surcharge - promotionOff - pointsOff - couponOff

export const feesOf = ({ fee, bag }: Order) => fee.cost + bag.cents

/** What was added to an order and comes with it. */
export const addedTo = ({ orders }: Orders, { order_id }: Order) => orders.filter(({ parentId, canceled }) => parentId === order_id && !canceled)

/** Cancels an order with all that goes with it, and gives back what it took; false when that was done before. */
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
  // What is left of a checkout keeps its coupons.
  if (all.every(({ canceled }) => canceled))
    member.coupons.push(...all.flatMap(({ taken }) => taken.coupons))
  if (order.paid)
    addedTo(member, order).forEach(added => cancelOrder(member, added, chain, { at, reason }))
  return true
}

/** The pieces can be sold again. */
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

/** The tab of the order list that holds it. */
export const orderTypeOf = ({ kind }: Order) => TYPES[kind] ?? OrderType.INSTANT_DELIVERY

/** How checkout and the pages after a payment name that tab. */
export function listTabOf({ kind }: Order) {
  if (kind === OrderKind.PRE_SALE_GOODS)
    return OrderListTab.BOOK
  return kind === OrderKind.NATIONWIDE_DELIVERY ? OrderListTab.NATIONWIDE : OrderListTab.HOUR
}

/** Whether goods can join it while the store packs. */
export const takesMore = ({ kind, way, parentId }: Order) => kind === OrderKind.INSTANT_DELIVERY && way === 'rider' && !parentId

/** Cents of an order that cards paid. */
export const cardOffOf = ({ lines, feeCardOff }: Order) => sum(lines, ({ cardOff }) => cardOff) + feeCardOff
