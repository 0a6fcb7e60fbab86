import { afterAll, afterEach, beforeEach, expect, it, vi } from 'vitest'
import { PayErrno } from '../../src/constants/payment'
import { newOrder, secondsOf } from '../data/orders'
import { SETTLING_TIME } from '../data/payments'
import { startServices } from '../server'

const services = await startServices()
const { chain } = services
const start = chain.clock.now()
const [member] = chain.members.all
const { token } = chain.sessions.open({ member })

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout'] }))
afterEach(() => {
  vi.useRealTimers()
  chain.clock.now = () => start
})
afterAll(services.stop)

async function post(path: string, body: object): Promise<{ errno: string, data: { out_trade_no: string } }> {
  const response = await fetch(`${services.url}/services/store/${path}`, { method: 'POST', body: JSON.stringify(body), headers: { authorization: `Bearer ${token}` } })
  return response.json()
}

/** An order that two phones are about to pay. */
async function beginTwice() {
  const order = newOrder({ created: secondsOf(start), storeId: '1001', amount: 4290 })
  member.orders.push(order)
  const begin = () => post('api/order/pay', { order_id: order.order_id, currency: 73 })
  const [first, second] = [(await begin()).data, (await begin()).data].map(({ out_trade_no }) => out_trade_no)
  const pay = async (out_trade_no: string, is_late = false) => (await post('api/bank/notify', { out_trade_no, is_late })).errno
  return { order, begin, first, second, pay }
}

const { NOT_SETTLED, ALREADY_PAID } = PayErrno

it('takes the money for an order once, also while it is on its way', async () => {
  const { order, begin, first, second, pay } = await beginTwice()
  expect([await pay(first, true), await pay(first), await pay(second)]).toEqual(['0', '0', NOT_SETTLED])
  expect(await begin()).toMatchObject({ errno: NOT_SETTLED, data: { out_trade_no: first } })
  expect((await post('api/order/payrespond', { out_trade_no: second })).errno).toBe(NOT_SETTLED)

  vi.advanceTimersByTime(SETTLING_TIME)
  expect([order.paid, await pay(second), (await begin()).errno]).toEqual([expect.any(Number), ALREADY_PAID, ALREADY_PAID])
})

it('cancels no order whose money is on its way', async () => {
  const { order, first, pay } = await beginTwice()
  await pay(first, true)
  expect((await post('api/order/cancel', { order_id: order.order_id })).errno).toBe('1')
  chain.clock.now = () => new Date(start.getTime() + 3600_000)
  await post('api/order/detail', { order_id: order.order_id })
  vi.advanceTimersByTime(SETTLING_TIME)
  expect([order.canceled, order.paid]).toEqual([undefined, expect.any(Number)])
})

it('takes no money for a cancelled order', async () => {
  const { order, first, pay } = await beginTwice()
  await post('api/order/cancel', { order_id: order.order_id })
  expect([await pay(first), order.paid]).toEqual(['1', undefined])
})
