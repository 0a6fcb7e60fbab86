import type { InvoiceForm } from '../../src/api/invoice'
import type { InvoiceApplication, Invoices, SavedTitle } from './invoices'
import type { Member } from './members'
import type { Order } from './orders'
import type { Stores } from './stores'
import { InvoiceApplyStatus, InvoiceOrderCategory, InvoiceTitleType } from '../../src/constants/invoice'
import { secondsOf } from './orders'

type TitleTexts = Omit<SavedTitle, 'id' | 'owner'>

const NO_DETAILS = { register_address: '', register_phone: '', bank_name: '', bank_account: '', remark: '' }

const EMPLOYER: TitleTexts = {
  title_type: InvoiceTitleType.ENTERPRISE,
  title_name: '深圳云栈科技有限公司',
  tax_no: '91440300MA0QY00066',
  register_address: '深圳市南山区科技园南区9栋',
  register_phone: '0755-26001234',
  bank_name: '海岸银行科技园支行',
  bank_account: '6228000012345678',
  remark: '部门采购',
  is_default: 1,
}
const CLUB: TitleTexts = { ...NO_DETAILS, title_type: InvoiceTitleType.ENTERPRISE, title_name: '深圳拾光幼儿教育咨询有限公司', tax_no: '91440300MA0QY00088', is_default: 0 }
const personal = (title_name: string): TitleTexts => ({ ...NO_DETAILS, title_type: InvoiceTitleType.PERSONAL, title_name, tax_no: '', is_default: 1 })

function formOf({ id, title_type, title_name, is_default: _, owner, ...texts }: SavedTitle): InvoiceForm {
  return { ...texts, invoice_title_id: id, invoice_title_type: title_type, invoice_title: title_name, receiver_email: `member${owner.member_id}@example.com`, receiver_phone: owner.mobile }
}

const { PENDING_REVIEW, REVIEW_PASSED_PROCESSING, REVIEW_REJECTED, INVOICED, INVOICE_FAILED, CANCELING, CANCELED, RED_RUSH } = InvoiceApplyStatus

/** The seeded applications, each with its orders and its status. */
const APPLICATIONS: [orders: string[], more: Partial<InvoiceApplication>][] = [
  [['20251214'], { stands: RED_RUSH }],
  [['20251214'], { stands: CANCELED, isCanceled: true }],
  [['20251212'], { stands: INVOICE_FAILED, reason: '税务系统繁忙，请重新申请' }],
  [['20251212'], { stands: REVIEW_REJECTED, reason: '纳税人识别号与发票抬头不一致' }],
  [['20251213', '20251211'], { stands: INVOICED }],
  [['20251209'], { stands: CANCELING, isCanceled: true }],
  [['20251208'], { stands: REVIEW_PASSED_PROCESSING }],
  [['20251207'], { stands: PENDING_REVIEW }],
]

/** Seeds one application in each status. The second and the fourth member have no invoice titles yet. */
export function seedInvoices(invoices: Invoices, [first, , third]: Member[], stores: Stores, now: Date) {
  invoices.saveTitle(first, personal(first.name))
  const employer = invoices.saveTitle(third, EMPLOYER)
  invoices.saveTitle(third, CLUB)
  invoices.saveTitle(third, personal(third.name))
  const invoiced = ({ order_id, storeId, created, amount }: Order) => {
    const store = stores.byId(storeId)
    return store ? [{ order_id, category: InvoiceOrderCategory.ONLINE, seller: invoices.sellerOf(store, created), amount }] : []
  }
  APPLICATIONS.forEach(([ids, more], at) => {
    const orders = third.orders.filter(({ order_id }) => ids.includes(order_id)).flatMap(invoiced)
    invoices.apply(third, orders, formOf(employer), secondsOf(now) - (30 - 3 * at) * 86_400, more)
  })
}
