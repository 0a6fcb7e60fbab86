import type { OrderDetail } from '@/api/order-records'
import { DeliveryType } from '@/constants/delivery'
import { BookDeliveryType } from '@/constants/goods'
import { OrderKind, OrderStatus } from '@/constants/order'
import { isSet, toNumber } from '@/utils/numeric'

/** The rider can be called for an hour after the delivery. */
const RIDER_REACHABLE = 3600

/** Such orders, and all with a higher code, are no longer on their way. */
export const ARRIVED = Number(OrderStatus.ORDER_COMPLETED)

const isBeingBrought = (code: number) => code >= 40 && code <= 60

/** Nobody can watch these on their way. */
function isSentByPost({ type, delivery_type, book_delivery_type }: OrderDetail) {
  return toNumber(type) === OrderKind.NATIONWIDE_DELIVERY
    || [DeliveryType.NATIONWIDE_DELIVERY, DeliveryType.PRE_SALE_EXPRESS, DeliveryType.PRE_SALE_CITY].includes(toNumber(delivery_type))
    || [BookDeliveryType.EXPRESS_DELIVERY, BookDeliveryType.LOCAL_DELIVERY].includes(toNumber(book_delivery_type))
}

/** Whether an order's page has news every now and then. */
export const isWatched = (order: OrderDetail) => isBeingBrought(toNumber(order.status.code)) && !isSentByPost(order)

export const hasArrived = ({ status }: OrderDetail) => toNumber(status.code) >= ARRIVED

export function canCallRider({ status, deliver_info }: OrderDetail) {
  const code = toNumber(status.code)
  const justArrived = code === ARRIVED && isSet(status.time) && Date.now() / 1000 - toNumber(status.time) <= RIDER_REACHABLE
  return Boolean(deliver_info?.deliver_mobile) && (isBeingBrought(code) || justArrived)
}
