import type { OrderDetail } from '@/api/order-records'
import { DeliveryType } from '@/constants/delivery'
import { BookDeliveryType } from '@/constants/goods'
import { OrderKind, OrderStatus } from '@/constants/order'
import { isSet, toNumber } from '@/utils/numeric'

/** How long the customer can call the rider after the delivery, in seconds. */
const RIDER_REACHABLE = 3600

/** Orders with this status code or a higher one are no longer on their way. */
export const ARRIVED = Number(OrderStatus.ORDER_COMPLETED)

const isBeingBrought = (code: number) => code >= 40 && code <= 60

/** Whether the goods are sent by post, so that the customer can't watch them on their way. */
function isSentByPost({ type, delivery_type, book_delivery_type }: OrderDetail) {
  return type === OrderKind.NATIONWIDE_DELIVERY
    || [DeliveryType.NATIONWIDE_DELIVERY, DeliveryType.PRE_SALE_EXPRESS, DeliveryType.PRE_SALE_CITY].includes(toNumber(delivery_type))
    || [BookDeliveryType.EXPRESS_DELIVERY, BookDeliveryType.LOCAL_DELIVERY].includes(toNumber(book_delivery_type))
}

/** Whether an order's page has to load it regularly, because the customer watches it on its way. */
export const isWatched = (order: OrderDetail) => isBeingBrought(toNumber(order.status.code)) && !isSentByPost(order)

export const hasArrived = ({ status }: OrderDetail) => toNumber(status.code) >= ARRIVED

export function canCallRider({ status, deliver_info }: OrderDetail) {
  const code = toNumber(status.code)
  const justArrived = code === ARRIVED && isSet(status.time) && Date.now() / 1000 - toNumber(status.time) <= RIDER_REACHABLE
  return Boolean(deliver_info?.deliver_mobile) && (isBeingBrought(code) || justArrived)
}
