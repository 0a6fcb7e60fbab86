import type { InvoiceTitle, InvoiceTitleTexts } from '@/api/invoice'
import { mapValues } from 'es-toolkit'

export const NO_TEXTS: Required<InvoiceTitleTexts> = { tax_no: '', register_address: '', register_phone: '', bank_name: '', bank_account: '', remark: '' }

/** The texts that an invoice takes over from a title; the services leave out what is empty. */
export const textsOf = (record: InvoiceTitleTexts) => mapValues(NO_TEXTS, (_, field) => record[field] ?? '')

export const isDefaultTitle = ({ is_default }: InvoiceTitle) => String(is_default) === '1'
