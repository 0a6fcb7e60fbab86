import type { InvoiceOrder } from '@/api/invoice'

/** An order in the card of its month. */
export interface OrderRow {
  order: InvoiceOrder
  /** The month's name, only for the first order of the card. */
  heading?: string
  isLast: boolean
}

/** Puts all orders of a month into one card, even if they have loaded with different pages of the list. */
export function groupByMonth(orders: InvoiceOrder[]): OrderRow[] {
  const months = new Map<string, InvoiceOrder[]>()
  for (const order of orders)
    months.set(order.month, [...months.get(order.month) ?? [], order])
  return [...months].flatMap(([month, own]) => own.map((order, at) => ({ order, heading: at ? undefined : month, isLast: at === own.length - 1 })))
}
