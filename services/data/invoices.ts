import type { InvoiceForm, InvoiceTitleForm } from '../../src/api/invoice'
import type { InvoiceOrderCategory } from '../../src/constants/invoice'
import type { Member } from './members'
import type { Store } from './stores'
import { randomUUID } from 'node:crypto'
import { InvoiceApplyStatus } from '../../src/constants/invoice'
import { sum } from './money'
import { secondsOf } from './orders'

/** A company of the chain that sells goods and issues the invoices for them. */
interface Seller {
  id: string
  name: string
}

export type SavedTitle = Omit<InvoiceTitleForm, 'uid'> & { id: number, owner: Member }

/** An order as part of an invoice. `amount` is in cents. */
export interface InvoicedOrder {
  order_id: string
  category: InvoiceOrderCategory
  seller: Seller
  amount: number
}

/** A customer's application for an invoice. Times are Unix seconds. */
export interface InvoiceApplication {
  id: string
  owner: Member
  orders: InvoicedOrder[]
  form: InvoiceForm
  created: number
  /** When the customer last applied for the invoice or cancelled it. */
  since: number
  isCanceled?: boolean
  /** The status of a seeded application. It stays the same until the customer changes the application. */
  stands?: InvoiceApplyStatus
  reason?: string
  /** Part of the addresses of the invoice's files. It is random, so that nobody else can guess them. */
  file: string
}

/** How long the tax office needs to answer, in seconds. */
const WORK = 8

const { PENDING_REVIEW, REVIEW_PASSED_PROCESSING, INVOICED, CANCELING, CANCELED } = InvoiceApplyStatus

export function invoiceStatus({ stands, since, isCanceled }: InvoiceApplication, now: Date) {
  if (stands)
    return stands
  const isDone = since + WORK <= secondsOf(now)
  if (isCanceled)
    return isDone ? CANCELED : CANCELING
  return isDone ? INVOICED : REVIEW_PASSED_PROCESSING
}

/** Whether an application is still in force, so that its orders can't be invoiced again. */
function isLive(application: InvoiceApplication, now: Date) {
  return [PENDING_REVIEW, REVIEW_PASSED_PROCESSING, INVOICED, CANCELING].includes(invoiceStatus(application, now))
}

export const invoicedAmount = ({ orders }: InvoiceApplication) => sum(orders, ({ amount }) => amount)

const SELLERS: Record<string, Seller> = {
  1: { id: '3001', name: '厦门禾岚食品有限公司' },
  2: { id: '3002', name: '泉州禾岚食品有限公司' },
  3: { id: '3003', name: '漳州禾岚食品有限公司' },
  4: { id: '3004', name: '深圳禾岚食品有限公司' },
  5: { id: '3005', name: '大连禾岚食品有限公司' },
}

export const CARD_SELLER: Seller = { id: '3009', name: '禾岚礼卡服务有限公司' }

/** The id of a store that belonged to the company in Xiamen at first. */
const HANDED_OVER = '4001'
const DAYS_SINCE = 50

export function createInvoices(start: Date) {
  const titles: SavedTitle[] = []
  const applications: InvoiceApplication[] = []
  const handedOver = secondsOf(start) - DAYS_SINCE * 86_400
  let lastId = 660_000
  const nextId = () => ++lastId

  return {
    titles,
    applications,
    /** Returns when a store was handed over to another company, in Unix seconds; 0 if never. */
    handedOverAt: ({ store_id }: Store) => store_id === HANDED_OVER ? handedOver : 0,
    sellerOf: ({ store_id, cityId }: Store, ordered: number) => SELLERS[store_id === HANDED_OVER && ordered < handedOver ? '1' : cityId],
    titlesOf: (member: Member) => titles.filter(({ owner }) => owner === member),
    applicationsOf: (member: Member) => applications.filter(({ owner }) => owner === member),
    /** Returns the application in force that contains an order, if there is one. */
    liveFor: (member: Member, order_id: string, now: Date) =>
      applications.find(one => one.owner === member && isLive(one, now) && one.orders.some(order => order.order_id === order_id)),
    /** Saves a new title, or changes the `known` one. A member has at most one default title of each type. */
    saveTitle(owner: Member, title: Omit<SavedTitle, 'id' | 'owner'>, known?: SavedTitle) {
      if (title.is_default)
        titles.filter(one => one.owner === owner && one.title_type === title.title_type).forEach(one => one.is_default = 0)
      if (known)
        return Object.assign(known, title)
      const saved = { ...title, owner, id: nextId() }
      titles.push(saved)
      return saved
    },
    apply(owner: Member, orders: InvoicedOrder[], form: InvoiceForm, at: number, more: Partial<InvoiceApplication> = {}) {
      const application = { id: String(nextId()), owner, orders, form, created: at, since: at, file: randomUUID(), ...more }
      applications.push(application)
      return application
    },
  }
}

export type Invoices = ReturnType<typeof createInvoices>
