import type { InvoiceApplication, InvoiceApplyRecord, InvoiceOrder, InvoiceTitle, OrderInvoiceEntry } from '../../../src/api/invoice'
import { afterAll, beforeEach, expect, it } from 'vitest'
import { startServices } from '../../server'

const services = await startServices()
const { chain } = services
const start = chain.clock.now()
const { token } = chain.sessions.open({ member: chain.members.byMobile('13800000003')! })
afterAll(services.stop)

const passTime = (seconds: number) => chain.clock.now = () => new Date(start.getTime() + seconds * 1000)
beforeEach(() => passTime(0))

async function post<Data>(path: string, body: object): Promise<{ errno: string, data: Data }> {
  const response = await fetch(`${services.url}/services/store/api/${path}`, { method: 'POST', body: JSON.stringify(body), headers: { authorization: `Bearer ${token}` } })
  return response.json()
}

const ordersOf = async (order_type = 1, more = {}) => (await post<{ order_list: InvoiceOrder[] }>('invoice/getOrderList/', { page: 1, count: 50, order_type, ...more })).data.order_list
const recordsOf = async (order_type = 1) => (await post<InvoiceApplyRecord[]>('invoice/getApplyRecord/', { page: 1, count: 50, order_type })).data
const detailOf = async (invoice_apply_id: unknown) => (await post<InvoiceApplication>('invoice/getDetail/', { invoice_apply_id })).data

const form = { invoice_title_id: 0, invoice_title_type: 2, invoice_title: '厦门青屿软件有限公司', tax_no: '91350200MA0QY00011', register_address: '', register_phone: '', bank_name: '', bank_account: '', remark: '', receiver_email: 'a@b.cn', receiver_phone: '' }

it('offers orders of every kind, and those of a time', async () => {
  const [online, inStore, cards, packs] = await Promise.all([1, 3, 9, 2].map(type => ordersOf(type)))
  expect(online.length).toBeGreaterThan(10)
  expect(new Set(online.map(({ account_company_id }) => account_company_id)).size).toBeGreaterThan(1)
  expect([inStore.length, cards.length, packs.length]).toEqual([2, 1, 1])
  const recent = await ordersOf(1, { nearly_month_num: 1 })
  expect(recent.length).toBeLessThan(online.length)
  const day = online[0].created_time.slice(0, 10)
  expect((await ordersOf(1, { start_time: day, end_time: day, nearly_month_num: -1 })).every(({ created_time }) => created_time.startsWith(day))).toBe(true)
})

it('writes one invoice for each seller, and each order stands on one only', async () => {
  const orders = await ordersOf()
  const [first] = orders
  const other = orders.find(({ account_company_id }) => account_company_id !== first.account_company_id)!
  const application = { ...form, order_info: [first, other] }
  expect(await post('invoice/apply/', application)).toMatchObject({ errno: '0', data: { success_num: 2 } })
  // Refused when it is sent again, as after a lost answer, even together with an order that has no invoice yet.
  expect((await post('invoice/apply/', application)).errno).toBe('1')
  const free = (await ordersOf())[0]
  expect((await post('invoice/apply/', { ...form, order_info: [free, first] })).errno).toBe('1')
  expect((await ordersOf()).map(({ order_id }) => order_id)).toContain(free.order_id)

  const [record] = (await recordsOf()).filter(({ invoice_amount }) => invoice_amount === first.real_amount)
  expect(record).toMatchObject({ status: '10', invoice_title: form.invoice_title, order_count: 1 })
  expect((await post<OrderInvoiceEntry>('order/invoiceurl', { order_id: first.order_id, order_type: 1 })).data).toMatchObject({ target_type: 1, invoice_apply_id: record.id })
  expect((await post('invoice/cancel/', { invoice_apply_id: record.id })).errno).toBe('1')

  passTime(10)
  const { status, image_url = '', pdf_url = '' } = await detailOf(record.id)
  expect(status).toBe('30')
  expect(await (await fetch(image_url.split(',')[0])).text()).toContain(form.invoice_title)
  expect(await (await fetch(pdf_url)).text()).toMatch(/^%PDF[\s\S]+%%EOF\n$/)

  expect((await post('invoice/cancel/', { invoice_apply_id: record.id })).errno).toBe('0')
  expect((await detailOf(record.id)).status).toBe('50')
  passTime(20)
  expect((await detailOf(record.id)).status).toBe('60')
  expect((await ordersOf()).map(({ order_id }) => order_id)).toContain(first.order_id)
})

it('makes an invoice anew with another title, in the same application', async () => {
  const { id } = (await recordsOf()).find(({ status }) => status === '30')!
  const before = (await recordsOf()).length
  const again = { ...form, invoice_apply_id: id, invoice_title: '大连星海旅行社' }
  expect((await post('invoice/applyAgain/', again)).errno).toBe('0')
  expect((await post('invoice/applyAgain/', again)).errno).toBe('1')
  expect(await detailOf(id)).toMatchObject({ status: '10', invoice_title: '大连星海旅行社' })
  expect(await recordsOf()).toHaveLength(before)
})

it('keeps one default title of each kind', async () => {
  const titlesOf = async (title_type: number) => (await post<InvoiceTitle[]>('invoice/getTitleList/', { title_type, page: 1, count: 100 })).data
  const title = { title_type: 2, title_name: '泉州石笋建材有限公司', tax_no: '91350500MA0QY00044', is_default: 1 }
  await post('invoice/addTitle/', title)
  const defaults = (await titlesOf(2)).filter(({ is_default }) => is_default === '1')
  expect(defaults).toMatchObject([{ title_name: title.title_name }])
  expect((await titlesOf(1)).filter(({ is_default }) => is_default === '1')).toHaveLength(1)
  await post('invoice/deleteTitle/', { id: defaults[0].id })
  expect((await titlesOf(2)).map(({ title_name }) => title_name)).not.toContain(title.title_name)
  expect((await post('invoice/addTitle/', { ...title, tax_no: ' ' })).errno).toBe('1')
})
