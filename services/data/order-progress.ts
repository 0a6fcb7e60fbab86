import type { Chain } from './chain'
import type { Member } from './members'
import type { Order, Refund, Way } from './orders'
import { OrderKind, OrderStatus, PAY_WINDOW_SECONDS } from '../../src/constants/order'
import { movePoints } from './accounts'
import { payBackToCard } from './cards'
import { LineType } from './carts'
import { Business } from './goods'
import { shareOut, sum } from './money'
import { cancelOrder, isUnpaid, secondsOf, takesMore } from './orders'

/** A state of an order, and when the order reached it, in Unix seconds. */
export interface Step {
  status: OrderStatus
  at: number
}

const DAY = 86_400
const { PAID, PREPARING_GOODS, PENDING_PICKUP, DELIVERING, ORDER_COMPLETED } = OrderStatus

/** The time that the rider needs to reach the store, in seconds. */
export const TO_STORE = 120

/** When an order reaches each state, depending on its `way`: in seconds from `start` in `roadOf`. */
const ROADS: Record<Way, [after: number, status: OrderStatus][]> = {
  // `PENDING_PICKUP`: the goods are packed, and the rider is on the way to the store.
  'rider': [[60, PREPARING_GOODS], [240, PENDING_PICKUP], [240 + TO_STORE, DELIVERING], [960, ORDER_COMPLETED]],
  'pickup': [[60, PREPARING_GOODS], [300, PENDING_PICKUP], [2 * 3600, ORDER_COMPLETED]],
  'parcel': [[60, PREPARING_GOODS], [300, DELIVERING], [3 * DAY, ORDER_COMPLETED]],
  'at once': [[0, ORDER_COMPLETED]],
}

const PACKING_BEGINS = 60

/** All states that an order has reached until now, with the current one at the end. */
export function historyOf(order: Order, now: Date): Step[] {
  const seconds = secondsOf(now)
  const { created, paid, canceled, received } = order
  const steps: Step[] = [{ status: OrderStatus.PENDING_PAYMENT, at: created }]
  if (paid) {
    const end = Math.min(canceled ?? Infinity, received ?? Infinity, seconds + 1)
    steps.push({ status: PAID, at: paid }, ...roadOf(order, paid, seconds).filter(({ at }) => at < end))
  }
  if (received)
    steps.push({ status: ORDER_COMPLETED, at: received })
  if (canceled && !paid)
    steps.push({ status: OrderStatus.ORDER_CANCELED, at: canceled })
  const refund = order.refunds.at(-1)
  return refund ? [...steps, ...refundSteps(order, refund, seconds)] : steps
}

function roadOf({ way, deadline, packedFrom }: Order, paid: number, seconds: number): Step[] {
  // Until the deadline, the customer can add goods: the store waits, and goes on packing afterwards.
  if (deadline > seconds)
    return [{ status: PREPARING_GOODS, at: paid }]
  const start = Math.max(paid, packedFrom, deadline - PACKING_BEGINS)
  return ROADS[way].map(([after, status]) => ({ status, at: start + after }))
}

/** How long after its request a refund is decided on, and how long until the money is back, in seconds. */
const SEEN = 120
const PAID_BACK = 600

export enum RefundProgress {
  AskedFor = 10,
  Agreed = 20,
  PaidBack = 40,
  Refused = 50,
}

export function refundStatus({ created, refusal }: Refund, now: Date) {
  const age = secondsOf(now) - created
  if (age < SEEN)
    return RefundProgress.AskedFor
  if (refusal)
    return RefundProgress.Refused
  return age < PAID_BACK ? RefundProgress.Agreed : RefundProgress.PaidBack
}

/** The part of a refund that goes back to cards, in cents. */
export const cardShareOf = ({ goods, feeByCards }: Refund) => sum(goods, ({ byCards }) => byCards) + feeByCards

/** Gives back the points, and to each card its share. Money paid online goes back outside of these services. */
function payBack(member: Member, { taken, bag, storeId }: Order, refund: Refund) {
  refund.isDone = true
  const at = refund.created + PAID_BACK
  movePoints(member, sum(refund.goods, ({ points }) => points) + (refund.isWhole ? bag.points : 0), '订单退款退回', at)
  const cards = [...taken.cards]
  shareOut(cardShareOf(refund), cards.map(([, cents]) => cents)).forEach((cents, index) => payBackToCard(member, cards[index][0], cents, storeId, at))
}

function refundSteps({ canceled }: Order, { created, refusal, isWhole }: Refund, seconds: number): Step[] {
  const steps = [
    { status: canceled ? OrderStatus.REFUND_PROCESSING : isWhole ? OrderStatus.REFUND_REQUEST : OrderStatus.PARTIAL_REFUND_REQUEST, at: created },
    refusal
      ? { status: OrderStatus.REFUND_REQUEST_FAILED, at: created + SEEN }
      : { status: isWhole ? OrderStatus.REFUND_COMPLETED : ORDER_COMPLETED, at: created + PAID_BACK },
  ]
  return steps.filter(({ at }) => at <= seconds)
}

/** When the order is expected to reach the customer, in Unix seconds; 0 for one that is not paid. */
export function arrivalOf(order: Order, now: Date) {
  return order.paid ? roadOf({ ...order, deadline: 0 }, order.paid, secondsOf(now)).at(-1)?.at ?? order.paid : 0
}

export const stepOf = (order: Order, now: Date) => historyOf(order, now).at(-1) ?? { status: PAID, at: order.created }

export const statusOf = (order: Order, now: Date) => stepOf(order, now).status

/** Ends the time in which the customer can add goods, so that the store goes on packing. */
export function resumePacking(order: Order, now: Date) {
  order.packedFrom = Math.max(order.packedFrom, secondsOf(now) - PACKING_BEGINS)
  order.deadline = 0
}

/** Whether the customer can still add goods to the order, because the store has not finished packing it. */
export function canAppend(order: Order, now: Date) {
  return takesMore(order) && [PAID, PREPARING_GOODS].includes(statusOf(order, now))
}

/** The member's orders to which goods can still be added. */
export const openOrdersOf = ({ orders }: Member, now: Date) => orders.filter(order => !order.isDeleted && canAppend(order, now))

/** Whether the order is paid, not cancelled, and has not reached the customer yet. */
export const isUnderWay = (order: Order, now: Date) => [PAID, PREPARING_GOODS, PENDING_PICKUP, DELIVERING].includes(statusOf(order, now))

/**
 * Brings all orders up to date with the clock: cancels those not paid in time, lets customers evaluate those that have
 * arrived, and pays back the refunds that are due.
 */
export function keepUp(chain: Chain) {
  const now = chain.clock.now()
  const latest = secondsOf(now) - PAY_WINDOW_SECONDS
  for (const member of chain.members.all) {
    for (const order of member.orders) {
      if (isUnpaid(order) && order.created <= latest && !chain.payments.isSettling(order.checkoutId))
        cancelOrder(member, order, chain, { at: order.created + PAY_WINDOW_SECONDS, reason: '超时未支付' })
      else if (order.paid && !order.isFinished && statusOf(order, now) === ORDER_COMPLETED)
        finish(member, order, chain)
      order.refunds.filter(refund => !refund.isDone && refundStatus(refund, now) === RefundProgress.PaidBack).forEach(refund => payBack(member, order, refund))
    }
  }
}

export const RIDER = { name: '张师傅', mobile: '13900000021' }

function finish({ uid }: Member, order: Order, { evaluations, clock }: Chain) {
  order.isFinished = true
  if (order.kind === OrderKind.PRE_SALE_PROJECT)
    return
  evaluations.letEvaluate(uid, {
    order_id: order.order_id,
    business_type: order.lines[0]?.business ?? Business.Instant,
    orderedAt: new Date(order.created * 1000),
    receivedAt: new Date(stepOf(order, clock.now()).at * 1000),
    goods: order.lines.map(({ goods_id, type }) => ({ goods_id, isForTrying: type === LineType.Test })),
    ...(order.way !== 'parcel' && { store_id: order.storeId }),
    ...(order.way === 'rider' && { rider: RIDER.name }),
  })
}
