import { expect, it, vi } from 'vitest'
import { createHost, fire, letCallsEnd, logIn, mountHook, openServices } from '../../../tests/host'

const services = await openServices()

it('knows on return that the purchase has been reviewed meanwhile', async () => {
  createHost({ services, page: 'pages/subpackages/order/store-onsumption/index' })
  const { useInStoreOrder } = await import('./use-in-store-order')
  const { result: { order } } = await mountHook(() => useInStoreOrder((order_id, order_type) => ({ order_id, order_type })))
  await logIn(services, services.chain.members.byMobile('13800000003')!)
  fire('load', { orderId: '20260102', orderType: '6' })
  await vi.waitFor(() => expect(order.value?.pending_evaluation_status).toBe(1))

  fire('hide')
  await letCallsEnd()
  services.fail('store', 'api/order/detail', { kind: 'answer', data: { ...order.value, pending_evaluation_status: 0 } }, 1)
  fire('show')
  await vi.waitFor(() => expect(order.value?.pending_evaluation_status).toBe(0))
})
