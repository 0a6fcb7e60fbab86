import type { InvoiceApplication, InvoiceForm, InvoiceOrderRef, InvoiceTitle } from '@/api/invoice'
import { isEqual } from 'es-toolkit'
import { InvoiceTitleType } from '@/constants/invoice'
import { MOBILE_PATTERN } from '@/utils/format'
import { toNumber } from '@/utils/numeric'
import { FIRST_CATEGORY } from '../categories'
import { NO_TEXTS, textsOf } from './title-texts'

const NO_TITLE = { ...NO_TEXTS, invoice_title_id: 0, invoice_title: '' }

export const newInvoice = (): InvoiceForm => ({ ...NO_TITLE, invoice_title_type: InvoiceTitleType.ENTERPRISE, receiver_email: '', receiver_phone: '' })

/** Returns the form's fields for a saved title. If the customer changes them later, the saved title stays the same. */
export const takeTitle = (title: InvoiceTitle) => ({ ...textsOf(title), invoice_title_id: toNumber(title.id), invoice_title: title.title_name })

export const takeKind = (invoice_title_type: InvoiceTitleType) => ({ ...NO_TITLE, invoice_title_type })

/** Whether all fields that a saved title would fill are still empty. */
export const hasNoTitle = (form: InvoiceForm) => isEqual({ ...form, ...NO_TITLE }, { ...form })

export function takeApplication(application: InvoiceApplication): InvoiceForm {
  const { invoice_title_type, invoice_title_id, invoice_title, receiver_email, receiver_phone } = application
  return {
    ...textsOf(application),
    invoice_title_type: toNumber(invoice_title_type) || InvoiceTitleType.ENTERPRISE,
    invoice_title_id: toNumber(invoice_title_id),
    invoice_title: invoice_title ?? '',
    receiver_email: receiver_email ?? '',
    receiver_phone: receiver_phone ?? '',
  }
}

export function hasDetails({ register_address, register_phone, bank_name, bank_account }: InvoiceForm) {
  return Boolean(register_address || register_phone || bank_name || bank_account)
}

const EMAIL_PATTERN = /^[\w.%+-]+@[a-z\d.-]+\.[a-z]{2,}$/i

/** Returns a text about the first mistake that the customer has to correct; empty if there is none. */
export function findInvoiceFault({ invoice_title, invoice_title_type, tax_no, receiver_email, receiver_phone }: InvoiceForm) {
  if (!invoice_title)
    return '请选择发票抬头'
  if (invoice_title_type === InvoiceTitleType.ENTERPRISE && !tax_no.trim())
    return '请填写纳税人识别号'
  if (receiver_email && !EMAIL_PATTERN.test(receiver_email))
    return '请输入正确的邮箱格式'
  if (receiver_phone && !MOBILE_PATTERN.test(receiver_phone))
    return '请输入正确的手机号格式'
  return ''
}

export interface InvoiceRequest {
  orders: InvoiceOrderRef[]
  amount: number
  /** The kind of orders, an `InvoiceOrderCategory`. The result page opens the applications of the same kind. */
  category: string
}

/** Reads from the page's options for which orders the customer wants an invoice. */
export function readRequest({ orders = '[]', totalAmount, orderType }: Partial<Record<string, string>>): InvoiceRequest {
  try {
    const refs: InvoiceOrderRef[] = JSON.parse(orders)
    if (Array.isArray(refs))
      return { orders: refs, amount: toNumber(totalAmount), category: orderType || FIRST_CATEGORY }
  }
  catch (error) {
    console.error(error)
  }
  return { orders: [], amount: 0, category: FIRST_CATEGORY }
}
