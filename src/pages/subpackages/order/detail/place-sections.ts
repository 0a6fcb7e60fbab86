import type { ChildOrder, OrderDetail } from '@/api/order-records'
import { DeliveryType } from '@/constants/delivery'
import { BookDeliveryType } from '@/constants/goods'
import { OrderKind } from '@/constants/order'
import { toNumber } from '@/utils/numeric'
import { isUnpaid } from '@/utils/orders'

export type SectionName = 'pickup' | 'address' | 'append' | 'store' | 'hdGoods' | 'toggle' | 'goods' | 'fees' | 'amount' | 'take' | 'delivery' | 'nationwide'

export interface Section {
  name: SectionName
  /** A line divides it from what stands above. */
  hasBorder?: boolean
}

export type Card = Section[]

function card(...sections: (SectionName | Section | false | undefined)[]): Card[] {
  const shown = sections.filter(section => section !== false && section !== undefined)
    .map(section => typeof section === 'string' ? { name: section } : section)
  return shown.length ? [shown] : []
}

const bordered = (name: SectionName, hasBorder: boolean): Section => ({ name, hasBorder })

export function readOrderGroups(order: OrderDetail) {
  const list = (group: 'take' | 'delivery' | 'nationwide') => order.children_order?.[group]?.order_list ?? []
  return { take: list('take'), delivery: list('delivery'), nationwide: list('nationwide') }
}

const PACKAGE_ORDER = [BookDeliveryType.DELIVERY_AND_STORE_PICKUP, BookDeliveryType.LOCAL_DELIVERY, BookDeliveryType.EXPRESS_DELIVERY]

/** Sorts packages: first those that can also be collected, then those that a rider brings, then those sent by post. */
export function sortPackages(packages: ChildOrder[]) {
  const place = ({ book_delivery_type }: ChildOrder) => {
    const found = PACKAGE_ORDER.indexOf(toNumber(book_delivery_type))
    return found < 0 ? PACKAGE_ORDER.length : found
  }
  return [...packages].sort((one, other) => place(one) - place(other))
}

/**
 * Returns the cards below an order's status. An unpaid order also shows everything that was ordered with it. Once it is
 * paid, each part has its own page.
 */
export function placeSections(order: OrderDetail, isGoodsListOpen = false): Card[] {
  const kind = order.type
  const waitsForPayment = isUnpaid(order)
  const isPickup = toNumber(order.order_delivery_type) === DeliveryType.SELF
  const groups = readOrderGroups(order)
  const take = groups.take.length > 0
  const delivery = groups.delivery.length > 0
  const nationwide = groups.nationwide.length > 0
  /** Whether the order's own goods are already included in the goods of its parts. */
  const isSum = kind === OrderKind.PRE_SALE_GOODS || kind === OrderKind.NATIONWIDE_DELIVERY
  const isSplit = take || delivery || nationwide

  const hasAddressBelow = waitsForPayment && (isSum ? (delivery && take) || nationwide : isPickup && (delivery || nationwide))
  const isForPickup = isPickup || (kind === OrderKind.PRE_SALE_GOODS && take)
  const head = kind === OrderKind.PRE_SALE_PROJECT
    ? []
    : [...card(isForPickup ? 'pickup' : !hasAddressBelow && 'address'), ...card('append')]

  if (!waitsForPayment)
    return [...head, ...placePaid(order, isGoodsListOpen)]

  const parcelsOnly = nationwide && !delivery && !take
  const takeAndParcels = take && nationwide && !delivery
  const parcelBorder = !parcelsOnly && (delivery || nationwide) && !takeAndParcels

  if (isSum && isSplit) {
    return [
      ...head,
      ...card(take && 'take'),
      ...takeAndParcels
        ? [...card('address'), ...card('nationwide')]
        : [
            ...card(hasAddressBelow && 'address'),
            ...delivery || nationwide
              ? card(!(nationwide && !delivery) && 'store', nationwide && bordered('nationwide', parcelBorder), delivery && bordered('delivery', true))
              : [],
          ],
    ]
  }

  const ownGoods = !order.hd_goods_list?.length && 'goods'
  if (!isPickup) {
    return [
      ...head,
      ...card(!(nationwide && !delivery) && 'store', ownGoods, nationwide && bordered('nationwide', parcelBorder), delivery && bordered('delivery', true)),
      ...card(take && 'pickup', take && 'take'),
    ]
  }
  const parcelsHere = nationwide && !delivery && !takeAndParcels
  return [
    ...head,
    ...card('store', ownGoods, take && 'take', parcelsHere && 'address', parcelsHere && 'nationwide'),
    ...card(delivery && 'address', delivery && 'delivery', delivery && nationwide && bordered('nationwide', true)),
    ...takeAndParcels ? [...card('address'), ...card('nationwide')] : [],
  ]
}

/** Returns the card with a paid order's goods and costs. If there are vouchers, the customer can unfold the goods. */
function placePaid({ goods_list, hd_goods_list }: OrderDetail, isGoodsListOpen: boolean) {
  const hasVouchers = Boolean(hd_goods_list?.length)
  return card('store', hasVouchers && 'hdGoods', hasVouchers && Boolean(goods_list?.length) && 'toggle', (isGoodsListOpen || !hasVouchers) && 'goods', 'fees', 'amount')
}
