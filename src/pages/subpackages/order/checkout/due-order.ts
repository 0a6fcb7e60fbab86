import type { ElectronicCardOrderDetail, OrderDetail } from '@/api/order-records'
import type { Numeric } from '@/utils/numeric'
import { OrderKind, OrderListTab, OrderType } from '@/constants/order'
import { CARD_PAY_TYPE } from '@/hooks/payment/card-payment'

/** What the cashier needs to know about an order, whether of goods or of gift cards. */
export interface DueOrder {
  status: string
  amount: Numeric
  companyId?: Numeric
  storeId?: Numeric
  orderType?: Numeric
  /** The order was split into several, which the customer sees in the order list. */
  isSplit: boolean
  orderListTab: OrderListTab | ''
}

export function readCardOrder({ real_amount, company_id, store_id, status }: ElectronicCardOrderDetail): DueOrder {
  return {
    status: String(status.code),
    amount: real_amount,
    companyId: company_id,
    storeId: store_id,
    orderType: CARD_PAY_TYPE,
    isSplit: false,
    orderListTab: '',
  }
}

export function readGoodsOrder(order: OrderDetail): DueOrder {
  const { status, real_amount, store, order_type } = order
  return {
    status: String(status.code),
    amount: real_amount,
    companyId: store?.company_id,
    storeId: store?.store_id,
    orderType: order_type,
    isSplit: isSplit(order),
    orderListTab: tabOf(order),
  }
}

function isNationwide({ type, order_type }: OrderDetail) {
  return type === OrderKind.NATIONWIDE_DELIVERY || order_type === OrderType.NATIONWIDE_DELIVERY
}

function isSplit(order: OrderDetail) {
  const parts = countParts(order.children_order)
  if (order.type === OrderKind.PRE_SALE_GOODS)
    return parts > 1
  return parts > 0 && (order.type === OrderKind.INSTANT_DELIVERY || isNationwide(order))
}

/** Counts the parts of an order. Some kinds of orders have a plain list of them, others have groups. */
function countParts(children?: object | null) {
  if (Array.isArray(children))
    return children.length
  return Object.values(children ?? {}).reduce<number>((count, group) => count + (group?.order_list?.length ?? 0), 0)
}

function tabOf(order: OrderDetail) {
  if (isNationwide(order))
    return OrderListTab.NATIONWIDE
  return order.type === OrderKind.PRE_SALE_GOODS ? OrderListTab.BOOK : OrderListTab.HOUR
}
