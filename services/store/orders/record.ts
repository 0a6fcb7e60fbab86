/*
 * Turns stored orders into the records that the app shows in its list and on an order's page.
 * listRecord extends commonRecord, which derives the present status from the clock and combines it
 * with goods lines, delivery, amounts and flags for what can be done now. Amounts are cents until
 * toYuan formats them in the record. Orders that are paid together are shown as one while unpaid,
 * with their parts in child groups, and singly afterwards. The functions here only read orders;
 * they assign nothing to them.
 */
import type { ChildOrder, ChildOrderGroup, ChildOrderGroups, OrderGoodsLine, OrderListItem } from '../../../src/api/order-records'
import type { CallContext } from '../../core'
import type { Order, OrderLine } from '../../data/orders'
import type { Plain } from '../../records'
import { DeliveryType } from '../../../src/constants/delivery'
import { OrderKind, OrderStatus } from '../../../src/constants/order'
import { fileUrl } from '../../core'
import { LineType } from '../../data/carts'
import { dayName, isoMinute } from '../../data/days'
import { Business } from '../../data/goods'
import { sum, toYuan } from '../../data/money'
import { arrivalOf, canAppend, stepOf } from '../../data/order-progress'
import { addedTo, amountOfLine, amountToPay, cardOffOf, isUnpaid, orderTypeOf, paidTogether, secondsOf } from '../../data/orders'
import { Mode } from '../../data/stores'
import { goodsPicture, propertiesOf } from '../goods-record'
import { canCancel, canComplete } from './change'
import { canRefund, receivedAt, returnedOf } from './refundable'

/**
 * Takes any value, not just booleans: an amount of 0 or undefined gives 0, and a positive amount
 * gives 1.
 */
const flag = (is: unknown) => is ? 1 : 0

const NAMES: Partial<Record<OrderStatus, string>> = {
  [OrderStatus.PENDING_PAYMENT]: '待支付',
  [OrderStatus.PAID]: '已支付',
  [OrderStatus.PREPARING_GOODS]: '备货中',
  [OrderStatus.PENDING_PICKUP]: '待取货',
  [OrderStatus.DELIVERING]: '配送中',
  [OrderStatus.ORDER_COMPLETED]: '已完成',
  [OrderStatus.REFUND_REQUEST]: '售后申请中',
  [OrderStatus.PARTIAL_REFUND_REQUEST]: '部分售后申请中',
  [OrderStatus.REFUND_REQUEST_FAILED]: '售后失败',
  [OrderStatus.REFUND_PROCESSING]: '退款中',
  [OrderStatus.REFUND_COMPLETED]: '退款完成',
  [OrderStatus.ORDER_CANCELED]: '已取消',
}

/** The name of a status. Packed goods wait for the customer or for a rider, so `PENDING_PICKUP` has two names. */
export function statusName(status: OrderStatus, { way }: Order) {
  // A status without an entry gets an empty name instead of undefined, so the field stays in the
  // JSON answer.
  return status === OrderStatus.PENDING_PICKUP && way === 'pickup' ? '待提货' : NAMES[status] ?? ''
}

/** How an order reaches the customer, as the app's delivery type and its name. */
export function deliveryOf({ kind, way, mode, booked }: Order): { type: DeliveryType, name: string } {
  // The first match wins, so the order of these checks matters. An offline purchase is named as
  // such whatever its other fields say.
  if (kind === OrderKind.OFFLINE)
    return { type: DeliveryType.STORE_PURCHASE, name: '门店购' }
  if (kind === OrderKind.PRE_SALE_PROJECT)
    return { type: DeliveryType.MEMBER_EXCLUSIVE, name: '' }
  // Has to come before the checks for nationwide and booked orders, so that a booked order which
  // the customer collects is shown as pickup.
  if (way === 'pickup')
    return { type: DeliveryType.SELF, name: '自提' }
  if (kind === OrderKind.NATIONWIDE_DELIVERY)
    return { type: DeliveryType.NATIONWIDE_DELIVERY, name: '全国送' }
  // Kind 3 of a booking is sent by express, and other kinds are brought within the city. The name
  // comes from the booking itself.
  if (booked)
    return { type: booked.kind === 3 ? DeliveryType.PRE_SALE_EXPRESS : DeliveryType.PRE_SALE_CITY, name: booked.name }
  return mode === Mode.HalfDay ? { type: DeliveryType.HALF_DAY_DELIVERY, name: '定时达' } : { type: DeliveryType.DADA, name: '即时送' }
}

/** When the customer gets the goods, as the app shows it. */
export function timeText(order: Order, now: Date) {
  // The cases go from fixed texts to a time that was booked or chosen, and only then to an
  // estimate, so a promised time is never replaced by a calculated one.
  const { booked, advance_time, way, paid, packedFrom } = order
  const verb = way === 'pickup' ? '可提货' : '送达'
  if (way === 'parcel')
    return '预计48小时内发货'
  if (way === 'at once')
    return ''
  if (booked?.time)
    return `预计${booked.time}${verb}`
  // The day is added only if packing starts on another day than today. For a chosen time today,
  // the text has just the time.
  if (advance_time)
    return `预计${packedFrom && dayName(new Date(packedFrom * 1000), 0) !== dayName(now, 0) ? `${dayName(new Date(packedFrom * 1000), 0)} ` : ''}${advance_time}${verb}`
  // Only a paid order with a rider has an arrival to calculate; others get the promise of one
  // hour. arrivalOf counts in seconds, hence the factor. Cutting 11 characters turns a text such
  // as '2026-03-04 10:30' into '10:30'.
  return paid && way === 'rider' ? `预计${isoMinute(new Date(arrivalOf(order, now) * 1000)).slice(11)}${verb}` : `预计1小时内${verb}`
}

export function goodsLine(line: OrderLine, order: Order, { chain, headers }: CallContext): Plain<OrderGoodsLine> {
  // Name, picture and properties come from the present catalogue, while amounts come from the
  // order line. Goods that are no longer found therefore keep their amounts, but get an empty name
  // and the default picture.
  const goods = chain.goods.byId(line.goods_id)
  // Counts returns that are still under way too, but not refused ones.
  const refunded = returnedOf(order, line, chain.clock.now())
  // The full price covers all pieces of the line, so 1000 cents for 3 pieces give a retail price
  // of 3.33. A chosen property is matched by position: the id at index 1 of the line belongs to
  // the second property of the goods.
  return {
    goods_id: line.goods_id,
    name: goods?.name ?? '',
    pic_url: goods ? goodsPicture(headers, goods) : fileUrl(headers, 'xcx/V3/default-proimg.png'),
    cart_type: line.business === Business.Nationwide ? LineType.Parcel : line.type,
    business_type: line.business,
    bill_id: line.billId || 0,
    source_type: 0,
    batch_name: '',
    specs_name: goods?.spu_id ? goods.size : '',
    property_list: goods
      ? propertiesOf(goods).flatMap(({ valueList }, at) => valueList
          .filter(({ property_value_id }) => property_value_id === line.properties[at])
          .map(({ value_name, retail_price }) => ({ name: value_name, cost: Number(retail_price) })))
      : [],
    quantity: line.num,
    retail_price: toYuan(Math.round(line.full / line.num)),
    real_amount: toYuan(amountOfLine(line)),
    total_score_num: line.points,
    discount_promotion_amount: toYuan(line.promotionOff),
    discount_amount: toYuan(line.couponOff),
    discount_score_amount: toYuan(line.pointsOff),
    refund_quantity: refunded.num,
    refund_amount: toYuan(refunded.cents),
    score_num: refunded.points,
  }
}

/** The goods of an order. A bought pack of coupons is listed as one goods. */
export function goodsLines(order: Order, context: CallContext): Plain<OrderGoodsLine>[] {
  const { pack, amount, lines } = order
  // A pack has no catalogue goods behind it, so its single entry is made from the order's own
  // fields, with the amount of the whole order.
  if (!pack)
    return lines.map(line => goodsLine(line, order, context))
  const pic_url = fileUrl(context.headers, 'xcx/coupon/coupon_pack_icon.png')
  return [{ goods_id: pack.id, name: pack.name, pic_url, quantity: pack.quantity, real_amount: toYuan(amount), score: pack.points }]
}

/** The parts of an unpaid order that will arrive separately, grouped by delivery. Undefined for any other order. */
function childGroups(order: Order, context: CallContext): Plain<ChildOrderGroups> | undefined {
  // The result includes the order itself, so fewer than two means that nothing else is paid along
  // with it.
  const all = paidTogether(context.requireMember(), order)
  if (!isUnpaid(order) || all.length < 2)
    return
  // For a booked or nationwide order, the app shows only the parts, so the order itself has to be one of them.
  const parts = all.filter(one => one !== order || [OrderKind.PRE_SALE_GOODS, OrderKind.NATIONWIDE_DELIVERY].includes(order.kind))
  const isParcel = ({ kind }: Order) => kind === OrderKind.NATIONWIDE_DELIVERY
  // An empty group becomes undefined and so disappears from the JSON answer, instead of being sent
  // as a group with zero totals.
  const group = (own: Order[]) => own.length ? groupRecord(own, context) : undefined
  // Orders that are collected and nationwide ones are kept out of the middle group, so it holds
  // just what is brought locally or booked for delivery.
  return {
    take: group(parts.filter(one => one.way === 'pickup')),
    delivery: group(parts.filter(one => one.way !== 'pickup' && !isParcel(one))),
    nationwide: group(parts.filter(isParcel)),
  }
}

function groupRecord(orders: Order[], context: CallContext): Plain<ChildOrderGroup> {
  const lines = orders.flatMap(order => order.lines)
  // The goods total is the full price before discounts, which are listed beside it. Goods, coupons
  // and points are added up by line, card payments and fees by order.
  return {
    order_list: orders.map((order): Plain<ChildOrder> => ({
      order_id: order.order_id,
      goods_list: goodsLines(order, context),
      ...(order.booked && { book_delivery_type: order.booked.kind, book_delivery_type_name: order.booked.name, delivery_at_name: order.booked.time }),
    })),
    total_goods_amount: toYuan(sum(lines, ({ full }) => full)),
    discount_amount: toYuan(sum(lines, ({ couponOff }) => couponOff)),
    card_discount_amount: toYuan(sum(orders, cardOffOf)),
    total_score_num: sum(lines, ({ points }) => points),
    deliver_fee: toYuan(sum(orders, ({ fee }) => fee.cost)),
  }
}

/** The fields that an order has both in the list and on its own page. */
export function commonRecord(order: Order, context: CallContext) {
  const { chain } = context
  const member = context.requireMember()
  const now = chain.clock.now()
  // The status is derived from the order and the time rather than read from a field, so the same
  // order can give another record a minute later.
  const { status, at } = stepOf(order, now)
  const store = chain.stores.byId(order.storeId)
  const delivery = deliveryOf(order)
  // Worked out beforehand, because the field is left out altogether when there are no groups.
  const children_order = childGroups(order, context)
  // An unpaid order shows what has to be paid for the whole checkout, a paid one just its own
  // amount. An invoice needs a completed order that cost something, so one with an amount of 0
  // gets the flag 0. The cancel reason appears only if there is one.
  return {
    order_id: order.order_id,
    type: order.kind,
    order_type: orderTypeOf(order),
    status: {
      code: status,
      name: statusName(status, order),
      created_time: order.created,
      time: at,
      tip: tipOf(order, status),
      ...(order.cancelReason && { content: { reason: order.cancelReason } }),
    },
    store: { store_id: order.storeId, name: store?.name ?? '', mobile: store?.mobile, company_id: store?.company_id },
    order_delivery_type: delivery.type,
    delivery_type_name: delivery.name,
    goods_list: goodsLines(order, context),
    ...(children_order && { children_order }),
    add_order_id: addedTo(member, order).length ? order.order_id : 0,
    add_order_data: appendRecord(order, now),
    real_amount: toYuan(isUnpaid(order) ? amountToPay(member, order) : order.amount),
    status_pay: flag(isUnpaid(order)),
    status_confirm: flag(canComplete(order, now)),
    pending_evaluation_status: flag(chain.evaluations.pendingOf(member.uid).some(({ order_id }) => order_id === order.order_id)),
    status_invoice: flag(status === OrderStatus.ORDER_COMPLETED && order.amount),
    status_refund: flag(canRefund(order, now)),
    status_again: flag(!isUnpaid(order) && order.kind !== OrderKind.OFFLINE),
    status_cancel: flag(canCancel(order, now)),
  }
}

/**
 * These texts are fixed: the minutes in the first one do not follow the pay window if that
 * changes.
 */
const TIPS: Partial<Record<OrderStatus, string>> = {
  [OrderStatus.PENDING_PAYMENT]: '请在15分钟内完成支付',
  [OrderStatus.PAID]: '门店已收到您的订单',
  [OrderStatus.PREPARING_GOODS]: '门店正在为您备货',
  [OrderStatus.PENDING_PICKUP]: '商品已备好',
  [OrderStatus.DELIVERING]: '商品正在路上',
  [OrderStatus.ORDER_COMPLETED]: '感谢信任，期待您的再次光临',
  [OrderStatus.REFUND_PROCESSING]: '款项将原路退回',
  [OrderStatus.REFUND_COMPLETED]: '款项已原路退回',
}

function tipOf({ way }: Order, status: OrderStatus) {
  // The same status means different things: with a rider, the packed goods wait for the rider to
  // reach the store. Statuses without a tip give an empty text.
  return status === OrderStatus.PENDING_PICKUP && way === 'rider' ? '骑手正在赶往门店' : TIPS[status] ?? ''
}

function appendRecord(order: Order, now: Date) {
  // While the deadline lies ahead, goods are being added and the value is 2, whatever canAppend
  // says. Otherwise it is 1 if adding can be started and 0 if not. At the very second of the
  // deadline, adding is over.
  const isAdding = order.deadline > secondsOf(now)
  return { is_add_order: isAdding ? 2 : flag(canAppend(order, now)), deadline: order.deadline }
}

export function listRecord(order: Order, context: CallContext): Plain<OrderListItem> {
  const member = context.requireMember()
  const now = context.chain.clock.now()
  // An unpaid order stands for its whole checkout, so the goods count and the sum below cover all
  // parts. Once paid, each order counts for itself.
  const all = isUnpaid(order) ? paidTogether(member, order) : [order]
  // The goods count is the number of lines, so three pieces of one goods count as one. The
  // expected time is blank once the order is cancelled or received. An order to which others were
  // added names itself as the parent, so it shares one parent id with them; without any such tie
  // the id is 0.
  return {
    ...commonRecord(order, context),
    created_time_sort: order.created,
    delivery_at_name: order.canceled || receivedAt(order, now) !== undefined ? '' : timeText(order, now),
    goods_count: order.pack ? 1 : sum(all, ({ lines }) => lines.length),
    parent_order_id: Number(order.parentId ?? (addedTo(member, order).length ? order.order_id : 0)),
    real_score: order.pack?.points ?? 0,
    is_merge_pay: flag(all.length > 1),
    wxpay_amount: toYuan(sum(all, ({ amount }) => amount)),
    is_hide_button: 0,
    pay_code: order.code,
    mobile: member.mobile,
  }
}
