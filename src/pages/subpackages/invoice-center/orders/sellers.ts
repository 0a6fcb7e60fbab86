import type { InvoiceOrder } from '@/api/invoice'
import { toDecimal, toNumber } from '@/utils/numeric'

/** Orders that one company has sold, and for which it issues one invoice. */
export interface SellerGroup {
  /** Empty if the services don't name the company. */
  account_company_id: string
  account_company_name: string
  store_labels: string[]
  invoice_amount: number
}

const getStoreLabel = ({ store_name }: InvoiceOrder) => store_name?.trim() ?? ''

export const getAccountCompanyChangeTime = ({ account_company_change_time }: InvoiceOrder) => toNumber(account_company_change_time)

const labelsOf = (orders: InvoiceOrder[]) => [...new Set(orders.map(getStoreLabel).filter(Boolean))]

export function sumOf(orders: InvoiceOrder[]) {
  return orders.reduce((total, { real_amount }) => total.plus(toDecimal(real_amount)), toDecimal(0)).toDecimalPlaces(2).toNumber()
}

/** Groups orders by the company that issues their invoice, in the order of the list. */
export function groupBySeller(orders: InvoiceOrder[]): SellerGroup[] {
  const groups = new Map<string, InvoiceOrder[]>()
  for (const order of orders) {
    const id = String(order.account_company_id ?? '')
    groups.set(id, [...groups.get(id) ?? [], order])
  }
  return [...groups].map(([account_company_id, own]) => ({
    account_company_id,
    account_company_name: own[0].account_company_name ?? '',
    store_labels: labelsOf(own),
    invoice_amount: sumOf(own),
  }))
}

/** Returns a text that tells why orders of one store can have two sellers, or an empty one if no store has two. */
export function describeCompanyChange(orders: InvoiceOrder[]) {
  const stores = labelsOf(orders.filter(order => getAccountCompanyChangeTime(order) > 0))
  return stores.length ? `注意：${stores.join('、')}因经营主体变更，变更前后的订单分属不同公司，需要分开开票` : ''
}
