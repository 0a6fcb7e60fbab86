import type { InvoiceTitle, InvoiceTitleTexts } from '@/api/invoice'
import type { Numeric } from '@/utils/numeric'
import { InvoiceTitleType } from '@/constants/invoice'
import { MOBILE_PATTERN } from '@/utils/format'
import { isDefaultTitle, NO_TEXTS, textsOf } from '../title-texts'

export interface TitleForm extends Required<InvoiceTitleTexts> {
  /** A new title has none. */
  id?: Numeric
  title_name: string
  isDefault: boolean
}

export const newForm = (isDefault: boolean): TitleForm => ({ ...NO_TEXTS, title_name: '', isDefault })

export const formOf = (title: InvoiceTitle): TitleForm => ({ ...textsOf(title), id: title.id, title_name: title.title_name, isDefault: isDefaultTitle(title) })

/** Area code, with or without a hyphen, and number. */
const LANDLINE_PATTERN = /^0\d{2,3}-?\d{7,8}$/

/** Returns a text about the first mistake that the customer has to correct; empty if there is none. */
export function findTitleFault({ title_name, tax_no, register_phone }: TitleForm, type: InvoiceTitleType) {
  if (!title_name.trim())
    return '请填写发票抬头'
  if (type === InvoiceTitleType.ENTERPRISE && !tax_no.trim())
    return '请填写纳税人识别号'
  const phone = register_phone.trim()
  return !phone || MOBILE_PATTERN.test(phone) || LANDLINE_PATTERN.test(phone) ? '' : '请输入正确的联系电话格式'
}
