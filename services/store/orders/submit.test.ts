/*
 * Takes carts through the calls that the app makes: fill the cart, settle it, ask for a new price,
 * submit it, and cancel or pay. Each step passes on the settlement that the step before returned,
 * so the tests cover whether the server charges what it has shown. They also compare what the
 * member and the stores hold before and after, to see that a refused or cancelled order leaves
 * nothing behind. The server and its data live through the whole run.
 */
import type { SubmitOrderAnswer } from '../../../src/api/checkout'
import type { OrderListItem } from '../../../src/api/order-records'
import type { OrderSettlement } from '../../../src/api/settlement'
import { afterAll, beforeEach, expect, it } from 'vitest'
import { PAY_WINDOW_SECONDS } from '../../../src/constants/order'
import { newCard } from '../../data/cards'
import { newcomerCoupons } from '../../data/coupons'
import { sum, toCents } from '../../data/money'
import { amountOfLine, amountToPay, findOrder, newOrder, payOrder } from '../../data/orders'
import { startServices } from '../../server'

const services = await startServices()
const { chain } = services
const member = chain.members.byMobile('13800000001')!
const { token } = chain.sessions.open({ member })
const [home] = member.addresses
/**
 * A fixed moment instead of the real time, so that results which depend on opening hours or dates
 * are the same in each run.
 */
const start = new Date('2026-03-04T02:30:00Z')
const context = { store_id: '1001', delivery_type: 2, latitude: home.latitude, longitude: home.longitude, address_id: home.address_id }
// Resets the clock, the cart and the orders only. Stock, cards, coupons, score and addresses carry
// over, so a test that changes one of them restores it or sets what it needs. The arrays are
// emptied in place, so other references to them see it too.
beforeEach(() => {
  chain.clock.now = () => start
  member.cart.splice(0)
  member.orders.splice(0)
})

afterAll(services.stop)

async function post<Data>(path: string, body: object = {}): Promise<{ errno: string, errmsg: string, data: Data }> {
  // Place and address go along with each call, but a field of the body replaces the one from the
  // context.
  const response = await fetch(`${services.url}/services/store/${path}`, {
    method: 'POST',
    body: JSON.stringify({ ...context, ...body }),
    headers: { authorization: `Bearer ${token}` },
  })
  return response.json()
}

/**
 * Falls back to the name, so a misspelt one reaches the server as an unknown id.
 */
const idOf = (name: string) => chain.goods.byName(name)?.goods_id ?? name

async function fill(lines: Record<string, number>) {
  // One call after the other, so that the lines enter the cart in the order given.
  for (const [name, quantity] of Object.entries(lines))
    await post('api/cart/addgoods', { goods_id: idOf(name), quantity })
}

function linesOf({ hour, book_self, book_express_and_city, nationwide }: OrderSettlement['goods']) {
  // Groups that the settlement lacks count as empty, so the result is one flat list of lines,
  // however the goods are delivered.
  return [...hour.list, ...[book_self, book_express_and_city, nationwide].flatMap(group => group?.bill ?? []).flatMap(({ list }) => list)]
}

/**
 * Asks for a new price as the app does, with the ticked coupons and cards. If no coupon is ticked, an unticked one says
 * so: an empty list would mean that there are none to choose from.
 */
async function price({ goods }: OrderSettlement, fields = {}) {
  // Works separately for each list of coupons, so goods coupons can be ticked while the delivery
  // coupons send just their first one, unticked.
  const pick = <Coupon extends { is_checked_has: number }>(coupons: Coupon[]) => coupons.some(({ is_checked_has }) => is_checked_has) ? coupons.filter(({ is_checked_has }) => is_checked_has) : coupons.slice(0, 1)
  return post<OrderSettlement>('apiv1/cart/chgaddress', {
    list: linesOf(goods).map(({ cart_id, cart_num }) => ({ cart_id, quantity: cart_num })),
    coupon_list: pick(goods.coupon_list),
    deliver_coupon_list: pick(goods.deliver_coupon_list ?? []),
    card_voucher_list: goods.card_voucher_list.filter(({ is_checked }) => is_checked),
    other_card_list: goods.other_card_list.filter(({ is_checked }) => is_checked),
    score_bag_checked: goods.score_bag_checked,
    ...fields,
  })
}

function submit({ goods }: OrderSettlement, fields = {}) {
  // Sends back the total that was shown, which the server compares with its own. The extra fields
  // come last, so a test can put a wrong total or address in its place.
  return post<SubmitOrderAnswer & { status?: number }>('apiv1/order/add', {
    list: linesOf(goods).map(({ cart_id, quantity }) => ({ cart_id, quantity })),
    coupon_list: goods.coupon_list.filter(({ is_checked_has }) => is_checked_has),
    deliver_coupon_list: goods.deliver_coupon_list?.filter(({ is_checked_has }) => is_checked_has),
    card_voucher_list: goods.card_voucher_list.filter(({ is_checked }) => is_checked),
    other_card_list: goods.other_card_list.filter(({ is_checked }) => is_checked),
    real_amount: goods.real_amount,
    score_bag_checked: goods.score_bag_checked,
    advance_time: '',
    is_nextday_advance: 0,
    ...fields,
  })
}

async function settle(fields = {}) {
  // Settles everything in the cart, so a test controls the settlement through what it filled in.
  const list = member.cart.map(({ cart_id, num }) => ({ cart_id, quantity: num }))
  const { errno, data } = await post<OrderSettlement>('apiv1/cart/check', { list, ...fields })
  expect(errno).toBe('0')
  return data
}

/** Everything that an order takes, and that its cancelling gives back. */
function holdings() {
  // Builds new arrays of plain values, so a snapshot does not change along with the live objects.
  // The coupon ids are sorted, because coupons that come back may end up in another place of the
  // list.
  return {
    stock: chain.goods.all.map(({ goods_id, stock, flash }) => [goods_id, stock, flash?.left]),
    coupons: member.coupons.map(({ coupon_id }) => coupon_id).sort(),
    cards: member.cards.map(({ card_no, balance }) => [card_no, balance]),
    score: member.score,
    tastes: member.tasteFreshTimes,
  }
}

/** Random numbers that are the same in each run. */
function createDice(seed: number) {
  return (sides: number) => {
    // The product stays below 2^53, so it is exact. From seed 7 the first value is 7 * 48271 =
    // 337897, and a roll with 2 sides gives 1. A seed of 0 would stay 0 for ever.
    seed = (seed * 48271) % 2147483647
    return seed % sides
  }
}

it('charges what the settlement says, for carts, coupons and cards of every kind, and gives all of it back', { timeout: 60_000 }, async () => {
  const roll = createDice(7)
  const shelf = ['西兰花 350g', '黄牛腱子 350g', '羊肉卷 300g', '牛筋丸 500g', '火锅豆腐 300g', '番茄火锅底料 200g', '红颜草莓 300g', '鼓浪屿馅饼 8枚', '阿拉斯加野生帝王蟹熟冻整只礼盒 附食用剪刀与姜醋汁 1只约2kg', '胡萝卜 500g']
  const charged = new Set<number>()
  for (let round = 0; round < 200; round++) {
    member.cart.splice(0)
    member.score = 1000
    // A coin toss for each coupon decides whether the member has it, so a round can have none at
    // all.
    member.coupons = [...newcomerCoupons(), ...newcomerCoupons()].filter(() => roll(2))
    member.coupons.forEach((coupon, at) => Object.assign(coupon, { isStackable: at % 2 === 0, isWithoutCards: roll(6) === 0 }))
    // Balances run from 0.01 to 120.00, so a card may cover a few cents or a whole order. The
    // first two cards hold stored value, and the second is for one order only.
    member.cards = [0, 1, 2].map(at => newCard({ card_no: String(at), name: '', balance: (roll(12000) + 1) / 100, isStoredValue: at < 2, isForOneOrder: at === 1 }))
    // If a name is rolled twice, the later quantity replaces the earlier one, so a cart gets at
    // most four different goods. The beef is in each round.
    await fill({ '黄牛腱子 350g': 1, [shelf[roll(shelf.length)]]: 1 + roll(2), [shelf[roll(shelf.length)]]: 1 + roll(2), [shelf[roll(shelf.length)]]: 1 })
    const settlement = await settle()
    const { goods } = settlement
    // The ticks are set on the settlement itself, from which price then picks what to send.
    goods.coupon_list.forEach(coupon => coupon.is_checked_has = roll(2))
    goods.card_voucher_list.forEach(card => card.is_checked = roll(2))
    const { data: shown } = await price(settlement, { shopping_bag_checked: 1 + roll(2), score_bag_checked: roll(2) })

    // Taken after pricing and right before submitting, so it shows what submitting alone takes.
    const before = holdings()
    const { errmsg, data } = await submit(shown)
    // The round is part of the comparison so that a failure tells in which one it happened.
    expect([round, errmsg]).toEqual([round, ''])
    const order = findOrder(member, data.order_id)
    if (!order)
      throw new Error('There is no order')
    expect([round, amountToPay(member, order)]).toEqual([round, toCents(Number(shown.goods.real_amount))])
    // Cards may not pay more for a line than it costs, or returning it would bring back more than
    // was paid.
    expect(member.orders.flatMap(({ lines }) => lines).every(line => amountOfLine(line) >= line.cardOff)).toBe(true)
    charged.add(amountToPay(member, order))

    // An order that costs nothing is paid already, so each of its parts has to be cancelled by itself.
    for (const { order_id } of member.orders)
      await post('api/order/cancel', { order_id })
    expect(holdings()).toEqual(before)
    member.orders.splice(0)
  }
  // Makes sure that the dice lead to many different amounts. Otherwise the rounds could all check
  // nearly the same order.
  expect(charged.size).toBeGreaterThan(100)
})

it('tells in a card\'s records what an order took from it, and what its cancelling gave back', async () => {
  const card = newCard({ card_no: '1', name: '', balance: 10 })
  member.cards = [card]
  await fill({ '黄牛腱子 350g': 1 })
  const settlement = await settle()
  settlement.goods.card_voucher_list[0].is_checked = 1
  // The new price is needed first, since the settlement from before does not include the ticked
  // card.
  const { data } = await submit((await price(settlement)).data)
  await post('api/order/cancel', { order_id: data.order_id })
  const where = { where: '1001', at: start.getTime() / 1000 }
  // The card's 10 yuan are 1000 cents: all of it is taken, then all of it returned. Both moves
  // have the same time because the clock stands still.
  expect(card.moves).toEqual([{ ...where, cents: -1000, left: 0 }, { ...where, cents: 1000, left: 1000 }])
})

it('makes one order of a settlement, however often it is submitted', async () => {
  await fill({ '黄牛腱子 350g': 1 })
  const settlement = await settle()
  const { data } = await submit(settlement)
  // The second answer carries an error number, yet names the order that the first one made, so the
  // app can still go to it.
  expect(await submit(settlement)).toMatchObject({ errno: '153008', data: { order_id: data.order_id } })
  expect([member.orders.length, member.cart]).toEqual([1, []])
})

it('refuses another total than the one that was shown, and takes nothing', async () => {
  await fill({ '黄牛腱子 350g': 1 })
  const settlement = await settle()
  const before = holdings()
  expect((await submit(settlement, { real_amount: '0.01' })).errno).toBe('153008')
  // The cart keeps its line, so the customer can settle again.
  expect([holdings(), member.orders, member.cart.length]).toEqual([before, [], 1])
})

it('sends nothing to an address that was deleted', async () => {
  await fill({ '黄牛腱子 350g': 1 })
  const settlement = await settle()
  const { errno } = await submit(settlement, { address_id: 'deleted' })
  expect([errno, member.orders]).toEqual(['153008', []])
})

it('names changed goods instead of ordering them', async () => {
  await fill({ '西兰花 350g': 4 })
  const settlement = await settle()
  const goods = chain.goods.byName('西兰花 350g')!
  const { stock } = goods
  goods.stock = 3
  // The difference is the stock less what was asked for: 3 - 4 = -1.
  expect((await submit(settlement)).data).toMatchObject({ order_id: '', tips_quantity_list: [{ diff_quantity: -1 }] })
  expect(member.orders).toEqual([])
  // Later tests use the same goods, and no hook resets the stock.
  goods.stock = stock
})

it('splits what comes by itself into orders of its own, paid together, with coupons that only the last cancel gives back', async () => {
  await fill({ '黄牛腱子 350g': 1, '鼓浪屿馅饼 8枚': 1, '阿拉斯加野生帝王蟹熟冻整只礼盒 附食用剪刀与姜醋汁 1只约2kg': 1 })
  const settlement = await settle()
  const { data } = await submit(settlement)
  expect(data).toMatchObject({ is_children_order: 1, order_list_tab: 'hour' })
  expect(member.orders.map(({ kind, way }) => [kind, way])).toEqual([[1, 'rider'], [5, 'parcel'], [8, 'parcel']])
  // Splitting must not lose or add a cent: the parts have to add up to the total that the answer
  // names.
  expect(sum(member.orders, ({ amount }) => amount)).toBe(toCents(Number(data.real_amount)))

  member.coupons = newcomerCoupons()
  const [first, ...others] = member.orders
  // Moves one of the three coupons from the member to the order, as if the order had used it. That
  // leaves two until the order gives it back.
  first.taken.coupons = member.coupons.splice(0, 1)
  payOrder(member, first, start)
  // Cancelling the other parts must not return the coupon yet, because the first order still
  // stands.
  for (const { order_id } of others)
    await post('api/order/cancel', { order_id })
  expect(member.coupons).toHaveLength(2)
  await post('api/order/cancel', { order_id: first.order_id })
  expect(member.coupons).toHaveLength(3)
})

it('adds goods to a paid order without a fee, which then goes on with them', async () => {
  const seconds = start.getTime() / 1000
  // Paid 50 seconds ago, with 300 seconds left in which goods can be added.
  const parent = newOrder({ storeId: '1001', created: seconds - 60, paid: seconds - 50, deadline: seconds + 300 })
  member.orders.push(parent)
  await fill({ '胡萝卜 500g': 1 })
  // Has to go with both settling and submitting, so that each of them treats the cart as an
  // addition.
  const append = { add_order_id: parent.order_id }
  const settlement = await settle(append)
  const { data } = await submit(settlement, append)
  // The total is that of the goods alone. Submitting also sets the parent's deadline to 0, which
  // ends the waiting for more goods.
  expect([data.real_amount, data.is_add_order, parent.deadline]).toEqual(['3.20', 0, 0])
  const rows = await post<OrderListItem[]>('apiv1/order/lists', { order_type: 1 })
  // Both rows name the parent, the parent's own row included. The list sends these ids as numbers,
  // hence the conversion.
  expect(rows.data.map(({ parent_order_id }) => String(parent_order_id))).toEqual([parent.order_id, parent.order_id])
  expect((await post<object[]>('api/order/getcancelgoods', { order_id: parent.order_id })).data).toHaveLength(1)
})

it('sends who moves within reach of a store back to the cart, since the goods can come at once', async () => {
  const [, , elsewhere] = member.addresses
  const far = { ...elsewhere, address_id: 'far', latitude: 39.9, longitude: 116.4 }
  member.addresses.push(far)
  await post('api/cart/addgoods', { goods_id: idOf('每日坚果 7包'), delivery_type: 15 })
  const nationwide = { delivery_type: 15 }
  // Settled for the far address; the new price below is asked for with the home address from the
  // context, which is the move that this test is about.
  const settlement = await settle({ ...nationwide, address_id: far.address_id, latitude: far.latitude, longitude: far.longitude })
  expect((await price(settlement, nationwide)).errno).toBe('20260806')
  // Takes the far address away again, since addresses are not reset between tests.
  member.addresses.pop()
})

it('cancels what is not paid in time, and gives everything back', async () => {
  await fill({ '黄牛腱子 350g': 1 })
  const settlement = await settle()
  const before = holdings()
  await submit(settlement)
  // Without this check the test would also pass if submitting took nothing at all.
  expect(holdings()).not.toEqual(before)
  // Exactly at the end of the window, not a second after, so the limit itself already counts as
  // too late.
  chain.clock.now = () => new Date(start.getTime() + PAY_WINDOW_SECONDS * 1000)
  // A call about the cart, not about orders: the overdue order has to be cancelled even so.
  await post('api/cart/goodsnum')
  // The time of cancelling is the end of the pay window, and everything that was held is back.
  expect([member.orders[0].canceled, holdings()]).toEqual([start.getTime() / 1000 + PAY_WINDOW_SECONDS, before])
})

it('asks for another time when the store can no longer bring the goods at once', async () => {
  await fill({ '黄牛腱子 350g': 1 })
  const settlement = await settle()
  const store = chain.stores.byId('1001')!
  // The clock stands at 02:30 UTC, which is 10:30 in UTC+8, so the store is outside these hours in
  // either reading.
  store.hours = [7, 9]
  expect(await submit(settlement)).toMatchObject({ errno: '1000000', data: { status: 1 } })
  // The store outlives the test, so its changed hours are removed again.
  delete store.hours
})
