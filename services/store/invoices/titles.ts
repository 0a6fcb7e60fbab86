import type { InvoiceTitle, InvoiceTitleForm, InvoiceTitleSearchHit } from '../../../src/api/invoice'
import type { CallContext, Calls } from '../../core'
import type { PageFields, Plain } from '../../records'
import { InvoiceTitleType } from '../../../src/constants/invoice'
import { Refusal } from '../../core'
import { pageOf } from '../../records'

export const invoiceTitleCalls: Calls = {
  'api/invoice/getTitleList': listTitles,
  'api/invoice/addTitle': saveTitle,
  'api/invoice/updateTitle': saveTitle,
  'api/invoice/deleteTitle': deleteTitle,
  'api/invoice/titleSearch': searchRegister,
}

function listTitles({ title_type, ...page }: { title_type: number } & PageFields, { chain, requireMember }: CallContext) {
  const own = chain.invoices.titlesOf(requireMember()).filter(title => title.title_type === Number(title_type))
  return pageOf(own, page).map(({ owner: _, ...title }): Plain<InvoiceTitle> => ({ ...title, is_default: String(title.is_default) }))
}

function requireTitle(id: unknown, { chain, requireMember }: CallContext) {
  const title = chain.invoices.titlesOf(requireMember()).find(one => one.id === Number(id))
  if (!title)
    throw new Refusal('发票抬头不存在')
  return title
}

export function checkTitle(type: unknown, name: unknown, taxNumber: unknown) {
  if (!String(name ?? '').trim())
    throw new Refusal('请填写发票抬头')
  if (Number(type) === InvoiceTitleType.ENTERPRISE && !String(taxNumber ?? '').trim())
    throw new Refusal('请填写纳税人识别号')
}

function saveTitle({ id, uid: _, ...form }: InvoiceTitleForm & { id?: number }, context: CallContext) {
  checkTitle(form.title_type, form.title_name, form.tax_no)
  context.chain.invoices.saveTitle(context.requireMember(), form, id === undefined ? undefined : requireTitle(id, context))
}

function deleteTitle({ id }: { id: number }, context: CallContext) {
  const { titles } = context.chain.invoices
  titles.splice(titles.indexOf(requireTitle(id, context)), 1)
}

interface Company { name: string, code: string, taxNumber?: string }

/** The last but one has no tax number in the register, and the last has no `code` to look it up by either. */
const COMPANIES: Company[] = [
  { name: '厦门青屿软件有限公司', code: 'R1001', taxNumber: '91350200MA0QY00011' },
  { name: '厦门青屿文化传播有限公司', code: 'R1002', taxNumber: '91350200MA0QY00022' },
  { name: '厦门白鹭湾物业管理有限公司', code: 'R1003', taxNumber: '91350200MA0QY00033' },
  { name: '泉州石笋建材有限公司', code: 'R1004', taxNumber: '91350500MA0QY00044' },
  { name: '漳州水仙园艺有限公司', code: 'R1005', taxNumber: '91350600MA0QY00055' },
  { name: '深圳云栈科技有限公司', code: 'R1006', taxNumber: '91440300MA0QY00066' },
  { name: '深圳云栈科技有限公司南山分公司', code: 'R1007', taxNumber: '91440300MA0QY00077' },
  { name: '深圳拾光幼儿教育咨询有限公司', code: 'R1008', taxNumber: '91440300MA0QY00088' },
  { name: '大连星海船务有限公司', code: 'R1009', taxNumber: '91210200MA0QY00099' },
  { name: '大连星海旅行社', code: 'R1010' },
  { name: '深圳云栈科技工会委员会', code: '' },
]

function searchRegister({ search, code }: { search: string, code: string }): Plain<InvoiceTitleSearchHit>[] {
  if (code)
    return COMPANIES.flatMap(({ name, taxNumber, ...company }) => company.code === code && taxNumber ? [{ kpName: name, kpCode: taxNumber }] : [])
  return search.trim() ? COMPANIES.filter(({ name }) => name.includes(search.trim())).map(company => ({ name: company.name, code: company.code })) : []
}
