import type { OrderDetail } from '@/api/order-records'
import { DeliveryType } from '@/constants/delivery'
import { BookDeliveryType } from '@/constants/goods'
import { OrderKind } from '@/constants/order'
import { toNumber } from '@/utils/numeric'
import { isUnpaid } from '@/utils/orders'
import { readOrderGroups } from './place-sections'

const NAMED = [DeliveryType.HUMMINGBIRD, DeliveryType.SELF, DeliveryType.DADA, DeliveryType.PRE_SALE_EXPRESS]
const CALLED = [DeliveryType.HUMMINGBIRD, DeliveryType.DADA]

/** What an order's page says of its store. */
export function describeStore(order: OrderDetail) {
  const kind = order.type
  const mode = toNumber(order.order_delivery_type)
  const isBooked = kind === OrderKind.PRE_SALE_GOODS
  /** Whether these are booked goods that the customer collects from the store, or that the store delivers. */
  const isFromStore = isBooked && toNumber(readOrderGroups(order).delivery[0]?.book_delivery_type) === BookDeliveryType.DELIVERY_AND_STORE_PICKUP
  const isCalled = kind !== OrderKind.NATIONWIDE_DELIVERY && (isFromStore || CALLED.includes(mode))
  return {
    name: isFromStore || NAMED.includes(mode) ? order.store?.name ?? '' : '',
    mobile: isCalled ? order.store?.mobile ?? '' : '',
    /** Booked goods have a customer service of their own. */
    hasService: isBooked && !isUnpaid(order),
  }
}
