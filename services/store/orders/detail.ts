/*
 * Builds the full record of one order for its detail page. The call fetches the order, sends till
 * purchases to inStoreRecord, and for the rest merges the common record with delivery, fee,
 * discount, refund and parcel fields. Those helpers work in cents and convert to yuan only on
 * output. They take the state from the same clock, so progress and refunds match the moment of the
 * request.
 */
import type { FeeLine, OrderDetail, RefundLine } from '../../../src/api/order-records'
import type { CallContext, Calls } from '../../core'
import type { Order } from '../../data/orders'
import type { Plain } from '../../records'
import type { OrderFields } from './change'
import { OrderKind, OrderStatus } from '../../../src/constants/order'
import { fileUrl } from '../../core'
import { sum, toYuan } from '../../data/money'
import { cardShareOf, RefundProgress, refundStatus, RIDER, statusOf } from '../../data/order-progress'
import { amountOfLine, cardOffOf, isUnpaid, orderTypeOf, paidTogether } from '../../data/orders'
import { requireOrder } from './change'
import { inStoreRecord } from './in-store'
import { parcelsOf } from './journey'
import { commonRecord, deliveryOf, goodsLine, timeText } from './record'
import { receivedAt, surplusOf } from './refundable'

export const orderDetailCalls: Calls = {
  'api/order/detail': (fields: OrderFields, context) => {
    const order = requireOrder(fields, context)
    // Till purchases have a record of another shape, so the kind must be tested before any
    // delivery field is built.
    return order.kind === OrderKind.OFFLINE ? inStoreRecord(order, context) : detailRecord(order, context)
  },
}

/** The code that the customer shows to collect the order. */
const takeCode = ({ order_id }: Order) => order_id.slice(-6)

/**
 * Coupon costs are in yuan and the result is in cents. Rounding removes the floating-point
 * remainder: 1.1 and 2.2 add up to 3.3000000000000003, which becomes 330.
 */
const feeCouponOff = ({ fee }: Order) => Math.round(sum(fee.coupon, ({ cost }) => Number(cost)) * 100)

/**
 * The common record is spread first, so fields written after it win. Optional fields are spread in
 * only when they have a value, which leaves their keys out of the answer otherwise.
 */
function detailRecord(order: Order, context: CallContext): Plain<OrderDetail> {
  const { chain, headers } = context
  const member = context.requireMember()
  const now = chain.clock.now()
  const status = statusOf(order, now)
  const store = chain.stores.byId(order.storeId)
  const together = paidTogether(member, order)
  // Before payment, the saving and the card discount cover all orders that will be paid together;
  // afterwards they cover this order alone.
  const all = isUnpaid(order) ? together : [order]
  // The rider's phone number is given only from the pickup stage until completion, not while the
  // store is still packing.
  const hasRider = order.way === 'rider' && [OrderStatus.PENDING_PICKUP, OrderStatus.DELIVERING, OrderStatus.ORDER_COMPLETED].includes(status)
  // Stays undefined until the order has been received, and then both the finish time and the door
  // picture are left out.
  const finished = receivedAt(order, now)
  const saving = sum(all.flatMap(({ lines }) => lines), ({ promotionOff, pointsOff, couponOff }) => promotionOff + pointsOff + couponOff)
  // Takes the last refused refund in the list. The copy matters because reverse works in place and
  // would otherwise turn the order's own refunds around.
  const refused = [...order.refunds].reverse().find(({ refusal }) => refusal)
  return {
    ...commonRecord(order, context),
    code: order.code,
    delivery_type: deliveryOf(order).type,
    ...(order.booked && { book_delivery_type: order.booked.kind, book_delivery_type_name: order.booked.name }),
    created_time: order.created,
    ...(finished !== undefined && { finished_time: finished }),
    take_time: order.way === 'pickup' ? order.booked?.time || order.advance_time || '尽快' : '',
    pre_delivery_desc: timeText(order, now),
    pre_delivery_tip: order.way === 'rider' ? '骑手会尽快送达，请保持电话畅通' : '',
    delivery_timeout_notice: '',
    ...expressFields(order, now),
    pickup_pic: hasRider && finished !== undefined ? [fileUrl(headers, 'xcx/orders/at-the-door.png')] : [],
    deliver_info: { deliver_mobile: hasRider ? RIDER.mobile : '' },
    deliver_info_detail: deliveryFee(order),
    take_store: { store_name: store?.name ?? '', store_address: store?.address ?? '' },
    ...order.contact,
    take_code: order.way === 'pickup' && order.paid ? takeCode(order) : '',
    ...(order.address && { address: order.address }),
    user: { score_member_mobile: order.scoreMobile, mobile: member.mobile },
    memo: order.memo,
    pay_code_order_list: isUnpaid(order) ? [] : together.filter(one => one !== order).map(one => ({ order_id: one.order_id, code: one.code, order_type: orderTypeOf(one) })),
    hd_goods_list: [],
    hd_amount: 0,
    total_goods_amount: toYuan(order.pack ? order.amount : sum(order.lines, ({ full }) => full)),
    score: order.pack?.points ?? 0,
    ...(saving && { discount_fee_amount: toYuan(saving) }),
    card_discount_amount: toYuan(sum(all, cardOffOf)),
    fee: feeLines(order),
    discount_fee: discountLines(order, now),
    other_fee: [{ name: 'bag_fee', tip: '包装费', amount: toYuan(order.bag.cents) }],
    deliver_coupon_fee: toYuan(feeCouponOff(order)),
    ...refundFields(order, now),
    refund_list: refundLines(order, context),
    ...(refused && { refund: { store_memo: refused.refusal } }),
  }
}

/**
 * The stored cost already has the coupon taken off, so it is added back for display: a cost of 300
 * cents with 200 off by coupon shows as 5 yuan.
 */
function deliveryFee(order: Order) {
  const { cost, full, detail, discount, coupon } = order.fee
  return {
    // Without the coupon's reduction, which the app shows on a line of its own.
    deliver_fee: toYuan(cost + feeCouponOff(order)),
    delivery_plan_id: full ? 1 : '',
    tip_free: full ? '' : '免配送费',
    detail,
    discount,
    coupon,
    discount_desc: '',
  }
}

function feeLines({ lines, bag }: Order): Plain<FeeLine>[] {
  return [
    { name: 'process_fee', tip: '加工费', amount: toYuan(sum(lines, ({ surcharge }) => surcharge)) },
    { name: 'bag_fee', tip: '包装费', amount: toYuan(bag.cents) },
  ]
}

/**
 * Takes the time first and returns a test for one refund, so it can be handed straight to filter.
 */
const isPaidBack = (now: Date) => (refund: Order['refunds'][number]) => refundStatus(refund, now) === RefundProgress.PaidBack

/**
 * What one refund returns in cents: its goods plus its part of the delivery fee.
 */
const totalOf = ({ goods, feeCents }: Order['refunds'][number]) => sum(goods, ({ cents }) => cents) + feeCents

/**
 * These lines describe this order alone, even while it is unpaid and the totals in the main record
 * span the checkout. Refunds count only once the money is back, and the points include those spent
 * on the bag.
 */
function discountLines(order: Order, now: Date): Plain<FeeLine>[] {
  const { lines, refunds, bag } = order
  return [
    { name: 'discount_promotion_amount', tip: '商品优惠', amount: toYuan(sum(lines, ({ promotionOff }) => promotionOff)) },
    { name: 'discount_amount', tip: '优惠券', amount: toYuan(sum(lines, ({ couponOff }) => couponOff)) },
    { name: 'discount_score_amount', tip: '积分抵扣', amount: toYuan(sum(lines, ({ pointsOff }) => pointsOff)), num: sum(lines, ({ points }) => points) + bag.points },
    { name: 'card_discount_amount', tip: '禾岚卡', amount: toYuan(cardOffOf(order)) },
    { name: 'return_amount', tip: '退款', amount: toYuan(sum(refunds.filter(isPaidBack(now)), totalOf)) },
  ]
}

function refundFields(order: Order, now: Date) {
  const { refunds } = order
  const done = refunds.filter(isPaidBack(now))
  const byCards = sum(done, cardShareOf)
  const total = sum(done, totalOf)
  // The part not paid by card is the remainder, so both parts add up to the total: 5000 cents with
  // 2000 by cards leaves 3000. Any refund sets status_refund_detail, while is_refund needs one
  // that wasn't refused.
  return {
    return_amount: toYuan(total),
    return_amount_wx: toYuan(total - byCards),
    return_amount_card: toYuan(byCards),
    refund_deliver_fee: toYuan(sum(done, ({ feeCents }) => feeCents)),
    status_refund_detail: refunds.length ? 1 : 0,
    is_refund: refunds.some(refund => refundStatus(refund, now) !== RefundProgress.Refused) ? 1 : 0,
    refund_score_num: sum(done.flatMap(({ goods }) => goods), ({ points }) => points),
    return_price_status: '20',
  }
}

/** The order's goods, each with how much of it has not been returned yet. */
function refundLines(order: Order, context: CallContext): Plain<RefundLine>[] {
  const now = context.chain.clock.now()
  // The price per piece is rounded down so that the pieces together never exceed what was paid:
  // 1000 cents for 3 pieces gives 333 each, 999 in all.
  return order.lines.map((line) => {
    const surplus = surplusOf(order, line, now)
    return {
      ...goodsLine(line, order, context),
      surplus_refund_quantity: surplus.num,
      surplus_refund_amount: toYuan(surplus.cents),
      refund_retail_price: toYuan(Math.floor(amountOfLine(line) / line.num)),
    }
  })
}

function expressFields(order: Order, now: Date) {
  const parcels = parcelsOf(order, now)
  if (!parcels.length)
    return { status_express: 0 }
  // The page gets the number of parcels but the news of the first one only; the deliveryexpress
  // call returns them all.
  const [first] = parcels
  return { status_express: 1, express_data: { express_no: first.express_no, express_num: parcels.length, express_info: first.detail } }
}
