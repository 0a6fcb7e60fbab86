import type { InvoiceTitle, InvoiceTitleTexts } from '@/api/invoice'
import { mapValues } from 'es-toolkit'

export const NO_TEXTS: Required<InvoiceTitleTexts> = { tax_no: '', register_address: '', register_phone: '', bank_name: '', bank_account: '', remark: '' }

/** Returns all texts of a title or an application, because the services may leave out the empty ones. */
export const textsOf = (record: InvoiceTitleTexts) => mapValues(NO_TEXTS, (_, field) => record[field] ?? '')

export const isDefaultTitle = ({ is_default }: InvoiceTitle) => String(is_default) === '1'
