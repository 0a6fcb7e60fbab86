/*
 * Shows the way of an order to the customer: the rider's position, the log of steps, the parcels
 * with their news, and a code drawn as a picture. Nothing is tracked or stored here. Positions and
 * news are calculated from the order's history and the present time, so repeated calls move
 * forward with the clock.
 */
import type { RiderInfo } from '../../../src/api/order-records'
import type { CallContext, Calls } from '../../core'
import type { Order } from '../../data/orders'
import type { Position } from '../../data/places'
import type { Plain } from '../../records'
import type { OrderFields } from './change'
import { renderSVG } from 'uqr'
import { OrderStatus } from '../../../src/constants/order'
import { WebPage } from '../../core'
import { isoMinute } from '../../data/days'
import { arrivalOf, historyOf, RIDER, TO_STORE } from '../../data/order-progress'
import { secondsOf } from '../../data/orders'
import { metresBetween } from '../../data/places'
import { requireOrder } from './change'

/** Where an order is on its way to the customer. */
export const journeyCalls: Calls = {
  'api/order/getdriverinfo': getRider,
  'api/order/orderlog': getLog,
  'api/order/deliveryexpress': (fields: OrderFields, context) => parcelsOf(requireOrder(fields, context), context.chain.clock.now()),
  'api/order/qrcode/code/*': ({ rest }: { rest: string }) => new WebPage(renderSVG(rest, { border: 2 }), 'image/svg+xml'),
}

/**
 * Moves in a straight line: share 0 gives the start and 1 the end. From latitude 24.000 to 24.010,
 * a share of 0.25 gives 24.0025.
 */
function between(from: Position, to: Position, share: number): Position {
  return {
    latitude: from.latitude + (to.latitude - from.latitude) * share,
    longitude: from.longitude + (to.longitude - from.longitude) * share,
  }
}

/** Riders wait about a kilometre from the store. */
const waitingPlace = ({ latitude, longitude }: Position) => ({ latitude: latitude + 0.008, longitude: longitude + 0.006 })

/** The rider of an order: at first on the way to the store, then to the customer. Null if no rider brings it. */
function getRider(fields: OrderFields, context: CallContext): Plain<RiderInfo> | null {
  const { chain } = context
  const order = requireOrder(fields, context)
  const store = chain.stores.byId(order.storeId)
  if (order.way !== 'rider' || !store)
    return null
  const now = chain.clock.now()
  // An order without an address uses the store's own position, so the calculation still has an end
  // point.
  const customer = order.address ?? store
  const steps = historyOf(order, now)
  // The last step is the present status, so the history must hold at least one step.
  const { status } = steps[steps.length - 1]
  // A step that the order hasn't reached has no time and stays undefined.
  const [pickup, departure] = [OrderStatus.PENDING_PICKUP, OrderStatus.DELIVERING].map(wanted => steps.find(step => step.status === wanted)?.at)
  const isBound = status === OrderStatus.PENDING_PICKUP
  const phase = isBound ? '40' : '50'
  const base = {
    status: phase,
    staus: phase,
    driver_name: RIDER.name,
    driver_mobile: RIDER.mobile,
    store_name: store.name,
    store_address: store.address,
    store_mobile: store.mobile,
    store_latitude: store.latitude,
    store_longitude: store.longitude,
    user_latitude: customer.latitude,
    user_longitude: customer.longitude,
  }
  const since = isBound ? pickup : departure
  // Without a running trip there is no position to show, so the driver's coordinates are left out
  // and the distance is 0.
  if (since === undefined || (!isBound && status !== OrderStatus.DELIVERING))
    return { ...base, distance: 0 }
  const [from, to] = isBound ? [waitingPlace(store), store] : [store, customer]
  const until = isBound ? since + TO_STORE : arrivalOf(order, now)
  // The share is the time passed over the length of the trip: 150 of 600 seconds gives 0.25. The
  // cap at 1 keeps a late rider at the destination instead of beyond it.
  const rider = between(from, to, Math.min((secondsOf(now) - since) / (until - since), 1))
  return { ...base, distance: metresBetween(rider, to), driver_latitude: rider.latitude, driver_longitude: rider.longitude }
}

/**
 * Partial, because a status may have no text; getLog then sends a blank line for it.
 */
const LOG: Partial<Record<OrderStatus, string>> = {
  [OrderStatus.PENDING_PAYMENT]: '订单已提交',
  [OrderStatus.PAID]: '支付成功，等待门店接单',
  [OrderStatus.PREPARING_GOODS]: '门店已接单，正在备货',
  [OrderStatus.PENDING_PICKUP]: '商品已备好，等待取货',
  [OrderStatus.DELIVERING]: '商品已从门店发出',
  [OrderStatus.ORDER_COMPLETED]: '订单已完成',
  [OrderStatus.REFUND_REQUEST]: '已申请售后',
  [OrderStatus.PARTIAL_REFUND_REQUEST]: '已申请部分售后',
  [OrderStatus.REFUND_REQUEST_FAILED]: '售后申请未通过',
  [OrderStatus.REFUND_PROCESSING]: '订单已取消，正在退款',
  [OrderStatus.REFUND_COMPLETED]: '退款已完成',
  [OrderStatus.ORDER_CANCELED]: '订单已取消',
}

/**
 * History times are in seconds, while Date takes milliseconds.
 */
const clockText = (seconds: number) => isoMinute(new Date(seconds * 1000))

function getLog(fields: OrderFields, context: CallContext) {
  // The history runs from the oldest step to the newest, so it is reversed to put the latest on
  // top.
  return historyOf(requireOrder(fields, context), context.chain.clock.now())
    .map(({ status, at }) => ({ created_time: clockText(at), log_content: LOG[status] ?? '' }))
    .reverse()
}

/**
 * Counts order lines, not pieces: 5 lines make 3 parcels, however many pieces each line has.
 */
const GOODS_IN_PARCEL = 2

/** The parcels of an order that has been sent, each with its news, the newest first. */
export function parcelsOf(order: Order, now: Date) {
  const steps = historyOf(order, now)
  const sent = steps.find(({ status }) => status === OrderStatus.DELIVERING)?.at
  // Until the order has a delivery step there are no parcels, and callers must be ready for an
  // empty list.
  if (order.way !== 'parcel' || sent === undefined)
    return []
  const received = steps.find(({ status }) => status === OrderStatus.ORDER_COMPLETED)?.at
  // The news follows a fixed timetable from the moment of sending, and an entry appears once its
  // time has come. Receipt cuts it short: if the order is received after 10 hours, the entries at
  // 0 and 6 hours stay and the one at 24 hours never shows.
  const news = [
    { at: sent, content: '快件已从厦门揽收' },
    { at: sent + 6 * 3600, content: '快件已到达厦门转运中心' },
    { at: sent + 24 * 3600, content: '快件正在派送，请保持电话畅通' },
  ].filter(({ at }) => at <= (received ?? secondsOf(now)))
  // Added after the filter, as the latest entry, so the list stays in order of time for the
  // reversal below.
  if (received !== undefined)
    news.push({ at: received, content: '快件已签收' })
  // The parcels share one list of news and differ in their number, which ends in 1, 2 and so on.
  // Each reverses a copy, because reversing the shared list would flip the order for every second
  // parcel.
  return Array.from({ length: Math.ceil(order.lines.length / GOODS_IN_PARCEL) }, (_, at) => ({
    express_no: `HLKD${order.order_id}${at + 1}`,
    detail: [...news].reverse().map(one => ({ time: clockText(one.at), content: one.content })),
  }))
}
