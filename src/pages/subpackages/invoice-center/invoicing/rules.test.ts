import { expect, it } from 'vitest'
import { InvoiceTitleType } from '@/constants/invoice'
import { findReceiverFault } from '../invoice-detail/receiver'
import { findInvoiceFault, newInvoice, readRequest } from './invoice-form'
import { findTitleFault, newForm } from './titles/title-form'

const { PERSONAL, ENTERPRISE } = InvoiceTitleType
const PHONE = '请输入正确的联系电话格式'
const EMAIL = '请输入正确的邮箱格式'
const MOBILE = '请输入正确的手机号格式'

it.each([
  [ENTERPRISE, { title_name: '  ' }, '请填写发票抬头'],
  [ENTERPRISE, { tax_no: ' ' }, '请填写纳税人识别号'],
  [PERSONAL, { tax_no: '' }, ''],
  [ENTERPRISE, { register_phone: ' 13800000001 ' }, ''],
  [ENTERPRISE, { register_phone: '12800000001' }, PHONE],
  [ENTERPRISE, { register_phone: '0755-26001234' }, ''],
  [ENTERPRISE, { register_phone: '0102600123' }, ''],
  [ENTERPRISE, { register_phone: '0755-260012' }, PHONE],
  [ENTERPRISE, { register_phone: '0755 26001234' }, PHONE],
])('checks a title of kind %i with %o', (type, typed, fault) => {
  expect(findTitleFault({ ...newForm(false), title_name: '青屿', tax_no: '9135', ...typed }, type)).toBe(fault)
})

it.each([
  [{ invoice_title: '' }, '请选择发票抬头'],
  [{ tax_no: ' ' }, '请填写纳税人识别号'],
  [{ tax_no: '', invoice_title_type: PERSONAL }, ''],
  [{ receiver_email: 'a.b+c@mail-1.example.cn' }, ''],
  [{ receiver_email: 'a@b.c' }, EMAIL],
  [{ receiver_email: 'a@b.cn ' }, EMAIL],
  [{ receiver_phone: '12800000001' }, MOBILE],
])('checks an invoice with %o', (typed, fault) => {
  expect(findInvoiceFault({ ...newInvoice(), invoice_title: '青屿', tax_no: '9135', ...typed })).toBe(fault)
})

it.each([
  ['', '', '请至少填写邮箱或手机号'],
  ['王芳@例子.中国', '', ''],
  ['a@b', '', EMAIL],
  ['a b@c.cn', '', EMAIL],
  ['', '1380000000', MOBILE],
])('checks where an invoice goes to: "%s", "%s"', (receiver_email, receiver_phone, fault) => {
  expect(findReceiverFault({ receiver_email, receiver_phone })).toBe(fault)
})

it('reads what an invoice is asked for, and takes nothing from an address that is broken', () => {
  const orders = [{ order_id: '1', order_type: 1, business_type: 1 }]
  expect(readRequest({ orders: JSON.stringify(orders), totalAmount: '12.50', orderType: '9' })).toEqual({ orders, amount: 12.5, category: '9' })
  const nothing = { orders: [], amount: 0, category: '1' }
  expect(['[{', 'null'].map(orders => readRequest({ orders, totalAmount: '5', orderType: '9' }))).toEqual([nothing, nothing])
})
