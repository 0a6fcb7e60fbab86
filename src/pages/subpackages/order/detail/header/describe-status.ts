import type { OrderDetail, RiderInfo } from '@/api/order-records'
import { BusinessTypeName, DeliveryType } from '@/constants/delivery'
import { OrderKind, OrderStatus, OrderType } from '@/constants/order'
import { formatDateTime } from '@/utils/format'
import { isSet, toNumber } from '@/utils/numeric'
import { hasMergedChildOrders, isUnpaid } from '@/utils/orders'
import { ARRIVED, hasArrived } from '../on-its-way'
import { readOrderGroups } from '../place-sections'

const WITH_RIDER = [OrderKind.INSTANT_DELIVERY, OrderKind.PRE_SALE_GOODS, OrderKind.HALF_DAY_DELIVERY]
const NOT_PAID_HERE = [OrderKind.MEMBER_PRE_SALE, OrderKind.OFFLINE]
/** Delivery types with a rider who reports when the goods have arrived. */
const TIMED = [DeliveryType.HUMMINGBIRD, DeliveryType.HELAN_DELIVERY, DeliveryType.DADA, DeliveryType.SF_CITY_EXPRESS]

function hasSeveralParcels({ express_data, status_express }: OrderDetail) {
  return toNumber(express_data?.express_num) > 1 && toNumber(status_express) === 1
}

function describeReason({ status, refund, delivery_type, finished_time }: OrderDetail) {
  const code = String(status.code)
  const reason = status.content?.reason
  const isCancel = code === OrderStatus.ORDER_CANCELED || code === OrderStatus.CANCEL_REQUEST
  const lines = [reason && code !== OrderStatus.REFUND_PROCESSING ? `${isCancel ? '取消原因' : '售后原因'}：${reason}` : '']
  if (code === OrderStatus.REFUND_REQUEST_FAILED && refund?.store_memo)
    lines.push(`售后失败原因：${refund.store_memo}`)
  else if (code === OrderStatus.ORDER_COMPLETED && TIMED.includes(toNumber(delivery_type)) && isSet(finished_time))
    lines.push(`送达时间 ${formatDateTime(finished_time)}`)
  return lines
}

/** Returns what the customer can expect of the delivery, such as its time. */
function describeDelivery(order: OrderDetail) {
  const { status, type, order_type, pre_delivery_desc = '' } = order
  const tip = status.tip ?? ''
  const code = toNumber(status.code)
  if (type === OrderKind.NATIONWIDE_DELIVERY || order_type === OrderType.NATIONWIDE_DELIVERY || code >= ARRIVED)
    return tip
  if (isUnpaidMerged(order)) {
    const { delivery, nationwide } = readOrderGroups(order)
    const isInParcels = hasSeveralParcels(order) || delivery.length > 1 || nationwide.length > 1
    return type === OrderKind.PRE_SALE_GOODS && isInParcels ? tip : ''
  }
  return hasSeveralParcels(order) ? tip : pre_delivery_desc
}

function isUnpaidMerged(order: OrderDetail) {
  return isUnpaid(order) && hasMergedChildOrders(order)
}

function describeProgress(order: OrderDetail) {
  const { type, delivery_type, status, delivery_timeout_notice, pre_delivery_tip } = order
  const code = toNumber(status.code)
  if (type === OrderKind.PRE_SALE_PROJECT || delivery_type === DeliveryType.SELF)
    return [status.tip]
  const isTimed = type === OrderKind.HALF_DAY_DELIVERY && code <= ARRIVED && !isUnpaid(order)
  return [
    [isTimed ? BusinessTypeName.SCHEDULED_DELIVERY : '', describeDelivery(order)].filter(Boolean).join(' | '),
    String(status.code) === OrderStatus.DELIVERY_EXCEPTION ? status.tip : '',
    delivery_timeout_notice,
    code < ARRIVED && !isUnpaidMerged(order) ? pre_delivery_tip : '',
  ]
}

function describePickup(order: OrderDetail) {
  const { delivery_type, status, take_time } = order
  const code = toNumber(status.code)
  const isCollected = delivery_type === DeliveryType.SELF && code <= ARRIVED && !isUnpaid(order)
  return isCollected ? `${code < ARRIVED ? '预计提货时间' : '提货时间'} ${take_time ?? ''}` : ''
}

/** The status of an order in words, and where a tap on it leads. */
export function describeStatus(order: OrderDetail, rider?: RiderInfo) {
  const { status, delivery_timeout_notice, express_data, status_express } = order
  const kind = toNumber(order.type)
  const hasRider = WITH_RIDER.includes(kind) && isSet(rider?.distance)
  const hasLog = WITH_RIDER.includes(kind) && hasArrived(order)
  const step = String(status.code) === OrderStatus.DELIVERING ? express_data?.express_info?.[0] : undefined
  return {
    title: `${status.name}${delivery_timeout_notice ? '(已超时)' : ''}`,
    leadsTo: hasRider ? 'rider' as const : hasLog ? 'log' as const : undefined,
    lines: [describePickup(order), ...describeReason(order), ...describeProgress(order)].filter(Boolean),
    hasExpress: Boolean(express_data?.express_no) && toNumber(status_express) === 1,
    hasParcels: hasSeveralParcels(order),
    step: step && `${step.time} ${step.content}`,
    riderText: isSet(rider?.distance) ? `距离${toNumber(rider?.staus) === 40 ? '商家' : '您'}` : '',
    canPay: isSet(order.status_pay) && !NOT_PAID_HERE.includes(kind),
  }
}
