import type { InvoiceOrder } from '@/api/invoice'

/** An order in its month's card. */
export interface OrderRow {
  order: InvoiceOrder
  /** Stands above the first of them. */
  heading?: string
  isLast: boolean
}

/** A month is one card, also when its orders came with two pages. */
export function groupByMonth(orders: InvoiceOrder[]): OrderRow[] {
  const months = new Map<string, InvoiceOrder[]>()
  for (const order of orders)
    months.set(order.month, [...months.get(order.month) ?? [], order])
  return [...months].flatMap(([month, own]) => own.map((order, at) => ({ order, heading: at ? undefined : month, isLast: at === own.length - 1 })))
}
