import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { createHost, logIn, mountHook, openServices } from '../../../tests/host'

const services = await openServices()
const ORDERS = 'pages/subpackages/order/order-list'
const CENTRE = '/pages/subpackages/invoice-center'
const ORDER = { order_id: '20260101', order_type: 1 }
const FORM = `${CENTRE}/invoicing/index?orders=${encodeURIComponent('[{"order_id":"20260101","order_type":3,"business_type":0}]')}`

it.each([
  [1, 'invoiceurl', { target_type: 1, invoice_apply_id: '660009' }, [`${CENTRE}/invoice-detail/index?id=660009`]],
  [1, 'invoiceurl', { target_type: '2', nuonuo_url: 'https://a.example/?b=1&c' }, ['/pages/common/webview?url=https%3A%2F%2Fa.example%2F%3Fb%3D1%26c']],
  [6, 'offlineInvoiceUrl', { target_type: 3, order_type: 3, total_amount: '9.90', real_amount: '12.5' }, [`${FORM}&totalAmount=9.9&orderType=3`]],
  [6, 'offlineInvoiceUrl', { target_type: 3, order_type: 3, total_amount: '', real_amount: '12.5' }, [`${FORM}&totalAmount=12.5&orderType=3`]],
  [1, 'invoiceurl', { target_type: 4 }, []],
])('asks once for two taps among orders of kind %i at %s, and follows %j', async (listType, call, data, pages) => {
  const { ui } = createHost({ services, page: ORDERS })
  const { useOrderInvoice } = await import('./use-order-invoice')
  const { result: { makeInvoice } } = await mountHook(useOrderInvoice)
  await logIn(services, services.chain.members.all[0])
  const opened = vi.spyOn(uni, 'navigateTo')
  services.fail('store', `api/order/${call}`, { kind: 'answer', data }, 1)
  const asking = Promise.all([makeInvoice(ORDER, listType), makeInvoice(ORDER, listType)])
  await nextTick()
  expect(ui.loading).not.toBeNull()
  await asking
  expect(services.callsTo(`api/order/${call}`)).toHaveLength(1)
  expect(opened.mock.calls.map(([{ url }]) => url)).toEqual(pages)
})
