/*
 * Runs the order and refund calls over HTTP against one started server, signed in as a single
 * member, and checks the answers together with the member's data in memory. Time comes from a
 * replaced clock function, so a test reaches a later state by setting the clock instead of
 * waiting. The tests share the member's orders, cart and score, and nothing is reset between them.
 * Their order therefore matters: the exact counts and id lists at the top are checked before later
 * tests add or pay orders.
 */
import type { OrderDetail, OrderListItem, RiderInfo } from '../../../src/api/order-records'
import type { RefundInfo, RefundInfoAnswer } from '../../../src/api/refund-records'
import { afterAll, expect, it } from 'vitest'
import { ORDER_LIST_TABS } from '../../../src/constants/order'
import { newOrder, payOrder } from '../../data/orders'
import { startServices } from '../../server'

const services = await startServices()
const { chain } = services
/**
 * Read before any test replaces the clock, so it stays the fixed zero point for all offsets.
 */
const start = chain.clock.now()
/** The customer who has orders of every kind. */
const member = chain.members.byMobile('13800000003')!
const { token } = chain.sessions.open({ member })
afterAll(services.stop)

/**
 * Sets the clock to an absolute offset from the start, not a step further. After 60, a call with
 * 250 means 250 seconds after the start, and a call with 0 goes back. The clock stands still
 * between calls.
 */
const passTime = (seconds: number) => chain.clock.now = () => new Date(start.getTime() + seconds * 1000)

/**
 * The type of the data is only asserted, not checked. Callers judge success by errno, since the
 * HTTP status is not looked at.
 */
async function post<Data>(path: string, body: object = {}, service = 'store'): Promise<{ errno: string, errmsg: string, data: Data }> {
  const response = await fetch(`${services.url}/services/${service}/${path}`, { method: 'POST', body: JSON.stringify(body), headers: { authorization: `Bearer ${token}` } })
  return response.json()
}

const detailOf = async (order_id: string) => (await post<OrderDetail>('api/order/detail', { order_id, order_type: 1 })).data
/**
 * The given fields come last, so a filter such as 'nopay' replaces the default '0'. A count of 50
 * lets the longest list here, 26 rows, fit on one page.
 */
const listOf = async (fields: object) => (await post<OrderListItem[]>('apiv1/order/lists/', { page: 1, count: 50, status_select: '0', ...fields })).data
const refundsOf = async (status_select: string) => (await post<RefundInfo[]>('api/refund/lists/', { page: 1, count: 10, status_select, type: 1 })).data

it('lists each order on its tab, and tells all of it', async () => {
  // The tabs are asked for at the same time, but Promise.all keeps their order, so the counts
  // below can be compared by position.
  const tabs = await Promise.all(ORDER_LIST_TABS.filter(({ key }) => key !== '9').map(async ({ key }) => [key, await listOf({ type: key, order_type: key })] as const))
  expect(tabs.map(([key, rows]) => [key, rows.length])).toEqual([['1', 26], ['2', 0], ['8', 1], ['6', 2], ['4', 1]])
  for (const { order_id } of tabs.flatMap(([, rows]) => rows))
    expect(await post('api/order/detail', { order_id })).toMatchObject({ errno: '0', data: { order_id } })
})

it.each([
  ['nopay', ['20260115', '20260110']],
  ['wait_ship', ['20260114', '20260109', '20260108', '20260104']],
])('filters orders by "%s"', async (status_select, ids) => {
  // The comparison covers the order of the ids too, not just which ones pass the filter.
  expect((await listOf({ status_select })).map(({ order_id }) => order_id)).toEqual(ids)
})

it('shows what is to be paid together as one order, and splits it once it is paid', async () => {
  // Arrays have to match in length, so each of the three groups must hold exactly one order with
  // one line of one piece.
  const group = { order_list: [{ goods_list: [{ quantity: 1 }] }] }
  // Adds up the cents of all orders in the checkout. It is formatted as yuan below, so 1234 would
  // be expected as '12.34'.
  const amount = member.orders.filter(({ checkoutId }) => checkoutId === '20260110').reduce((total, order) => total + order.amount, 0)
  expect(await detailOf('20260110')).toMatchObject({ children_order: { take: group, delivery: group, nationwide: group }, real_amount: (amount / 100).toFixed(2) })
  const head = member.orders.find(({ order_id }) => order_id === '20260110')!
  // Pays directly in the data, without a call. The "nopay" filter above expects this order to be
  // unpaid, so that test has to run first.
  payOrder(member, head, start)
  expect(await detailOf('20260110')).toMatchObject({ pay_code_order_list: [{ order_type: 2 }, { order_type: 2 }, { order_type: 8 }] })
  // The key itself must be gone: childGroups gives undefined for a paid order, and commonRecord
  // then leaves the field out.
  expect(await detailOf('20260110')).not.toHaveProperty('children_order')
})

it('moves an order on with the clock, with a rider who comes nearer', async () => {
  const order = newOrder({ storeId: '4001', created: start.getTime() / 1000, address: member.addresses[0] })
  member.orders.push(order)
  payOrder(member, order, start)
  const states: unknown[] = []
  const distances: number[] = []
  // The moments pair up with the states below: 0 gives '20', 60 gives '31', 250 and 340 give '40',
  // 400 to 950 give '50', and 970 gives '70'.
  for (const seconds of [0, 60, 250, 340, 400, 700, 950, 970]) {
    passTime(seconds)
    states.push((await detailOf(order.order_id)).status.code)
    const { data } = await post<RiderInfo>('api/order/getdriverinfo', { order_id: order.order_id })
    distances.push(Number(data.distance))
  }
  expect(states).toEqual(['20', '31', '40', '40', '50', '50', '50', '70'])
  // The readings of the first two moments are skipped. Those at 250 and 340 seconds are compared
  // with each other only, so the distance may jump when the state changes to '50'.
  const [, , far, near, ...toCustomer] = distances
  // Sorting a copy matters, because sort works in place and would otherwise compare the list with
  // itself. Equal neighbours pass, so the distance must never grow but may stand still.
  expect([far > near, toCustomer]).toEqual([true, [...toCustomer].sort((one, other) => other - one)])
  expect(toCustomer.at(-1)).toBe(0)
  expect((await post<unknown[]>('api/order/orderlog', { order_id: order.order_id })).data).toHaveLength(6)
  expect(await detailOf(order.order_id)).toMatchObject({ pending_evaluation_status: 1, status_cancel: 0 })
})

it('protects an order that was paid in the last second from being cancelled by the clock', async () => {
  const order = newOrder({ storeId: '4001', created: start.getTime() / 1000, paid: start.getTime() / 1000 })
  member.orders.push(order)
  // Puts the clock back, which the test before left at 970 seconds.
  passTime(0)
  // The two calls differ in their fields: naming status '10' is refused because the order is
  // already paid, while the call with a reason goes through.
  expect((await post('api/order/cancel', { order_id: order.order_id, status: '10' })).errno).toBe('1')
  expect((await post('api/order/cancel', { order_id: order.order_id, cancel_reason_id: 1 })).errno).toBe('0')
  expect((await detailOf(order.order_id)).status).toMatchObject({ code: '97', content: { reason: '临时有事，不要了' } })
  passTime(3600)
  expect((await detailOf(order.order_id)).status.code).toBe('98')
})

it('takes goods back in parts, to the cent, and returns what cards paid', async () => {
  passTime(0)
  const lineFields = { cart_id: '', type: 1, business: 1, billId: '', properties: [], surcharge: 0, promotionOff: 0, pointsOff: 0, couponOff: 0, points: 10 }
  const [goods] = chain.goods.all
  const [card] = member.cards
  // The balance and the score are copied as numbers here, so that the last line can compare them
  // with the live objects.
  const { balance } = card
  const { score } = member
  // Two hours back, so that the goods have been received by now and the seven days for returning
  // them have not passed.
  const at = start.getTime() / 1000 - 7200
  // Three pieces cost 1000 cents together, of which a card paid 500, so 500 remain as the amount.
  // A third of 1000 is not a whole number of cents, which is what puts the rounding to the test.
  const order = newOrder({ storeId: '4001', created: at, paid: at, lines: [{ ...lineFields, goods_id: goods.goods_id, num: 3, full: 1000, cardOff: 500 }], amount: 500 })
  order.taken.cards.set(card.card_no, 500)
  member.orders.push(order)
  const ask = (quantity: number) => post('api/refund/add/', { order_id: order.order_id, goods: [{ goods_id: goods.goods_id, bill_id: '', quantity }], reason_id: 2, refund_desc: '', refund_attachment: ['http://x/1.png'] })
  // The inner data belongs to the answer of the call itself, which also carries the store's
  // contact next to the list of refunds.
  const infoOf = async () => (await post<RefundInfoAnswer>('apiv1/refund/info/', { order_id: order.order_id, refund_id: '' })).data.data

  // No line has four pieces left, so the request is refused and the full three stay returnable.
  expect((await ask(4)).errno).toBe('1')
  expect((await ask(1)).errno).toBe('0')
  // One piece brings floor(1000 / 3) = 333 cents. It is not the whole order, hence the status for
  // a partial refund.
  expect(await infoOf()).toMatchObject([{ status: { code: '95' }, refund: { status: 10, refund_amount_total: '3.33' }, attachment_list: ['http://x/1.png'] }])
  passTime(600)
  expect(await infoOf()).toMatchObject([{ status: { code: '98' }, refund: { status: 40 } }])
  expect((await ask(2)).errno).toBe('0')
  // The last two pieces bring what is left: 1000 - 333 = 667 cents and 10 - 3 = 7 points. The
  // newest refund comes first, because the empty refund_id matches none.
  expect(await infoOf()).toMatchObject([{ refund: { refund_amount_total: '6.67', refund_score_num: 7 } }, { refund: { refund_amount_total: '3.33' } }])
  passTime(1200)
  // With nothing left to return, the order can no longer be refunded.
  expect((await detailOf(order.order_id))).toMatchObject({ return_amount: '10.00', status_refund: 0 })
  // Both refunds together return all 10 points and all 500 cents of the card. The balance is kept
  // in yuan, so the difference is rounded to whole cents to drop floating-point noise.
  expect([member.score - score, Math.round((card.balance - balance) * 100)]).toEqual([10, 500])
})

it('shows refunds under way apart from finished ones', async () => {
  passTime(0)
  // Other refunds may be in the list as well; only these states have to be among them.
  expect((await refundsOf('refund_ing')).map(({ refund }) => refund?.status)).toEqual(expect.arrayContaining([10, 20]))
  expect((await refundsOf('refund_end')).map(({ refund }) => [refund?.status, refund?.store_memo])).toEqual(expect.arrayContaining([[40, ''], [50, '商品已食用过半，无法退款']]))
})

it('buys an order again, and names what the store lacks', async () => {
  member.cart.splice(0)
  const beef = chain.goods.byName('黄牛腱子 350g')!
  // The stock stays at zero for the tests that follow.
  beef.stock = 0
  const { data } = await post('api/order/again', { order_id: '20260106', store_id: '4001', delivery_type: 2 })
  expect(data).toMatchObject([{ name: beef.name, quantity: 1 }])
  // What the store does have still goes into the cart, although one of the goods is lacking.
  expect(member.cart).toMatchObject([{ num: 2 }, { num: 1 }])
})

it('takes a purchase from a till into the list once', async () => {
  const receipt = { flow_no: '90010009', terminal_id: '01' }
  expect((await post('api/order/bindorder', { ...receipt, terminal_id: '09' })).errno).toBe('1')
  // The calls run one after the other, since each is awaited before the next array element is
  // evaluated. The second one succeeds too, but must not add another order.
  expect([(await post('api/order/bindorder', receipt)).errno, (await post('api/order/bindorder', receipt)).errno]).toEqual(['0', '0'])
  // One more than the two orders that the first test found on tab 6.
  expect(await listOf({ order_type: 6 })).toHaveLength(3)
})

it('tells of each parcel, and draws the code to collect an order with', async () => {
  expect((await post('api/order/deliveryexpress', { order_id: '20260104' })).data).toMatchObject([{ detail: [{}, {}] }, {}])
  const { take_code } = await detailOf('20260108')
  // Sent without the token, unlike the calls through post.
  const response = await fetch(`${services.url}/services/store/api/order/qrcode/code/${take_code}`)
  expect([response.headers.get('content-type'), (await response.text()).slice(0, 4)]).toEqual(['image/svg+xml', '<svg'])
})

it('keeps the orders of gift cards in their own shop', async () => {
  const list = async (status: number) => (await post<{ list: { order_id: string, status: { code: string } }[] }>('api/order/lists', { page: 1, count: 10, status }, 'card')).data.list
  expect((await list(0)).map(({ status }) => status.code)).toEqual(['10', '70', '99'])
  // Takes the order that waits in status 10, which is the first of the three above.
  const [{ order_id }] = await list(10)
  await post('api/order/cancel', { order_id }, 'card')
  await post('api/order/delete', { order_id }, 'card')
  // The order has to vanish from the list, not just show up as cancelled.
  expect((await list(0)).map(({ status }) => status.code)).toEqual(['70', '99'])
})

it('lets a pack of coupons be cancelled until it is paid, and gives back its points', async () => {
  passTime(0)
  member.score = 500
  const fields = { quantity: 1, special_coupon_package_id: '7001', store_id: '1001' }
  const order_id = (await post<{ vm_order_id: string }>('api/vmorder/add', fields)).data.vm_order_id
  // The pack costs 100 points, which are taken when it is ordered, before any payment.
  expect([member.score, (await detailOf(order_id)).status_cancel]).toEqual([400, 1])
  expect((await post('api/order/cancel', { order_id })).errno).toBe('0')
  expect([member.score, (await detailOf(order_id)).status_cancel]).toEqual([500, 0])
  // A paid pack can't be cancelled.
  expect(await detailOf('20260105')).toMatchObject({ status_cancel: 0, total_goods_amount: '9.90', real_amount: '9.90' })
})
