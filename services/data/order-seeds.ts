/*
 * Builds ready-made orders whose times count back from a given `now`. No status is stored:
 * `statusOf` derives it from each order's age, so the ages chosen here decide which state a page
 * shows. `seeder` binds the values that a group of orders shares, `lineOf` prices the goods found
 * by name, and the exported functions call the resulting function once per order. Seeding till
 * purchases also takes money from the cards passed in, so calling `ordersOfAllKinds` twice with
 * the same cards charges them twice.
 */
import type { Address } from './addresses'
import type { Card } from './cards'
import type { Goods } from './goods'
import type { Order, OrderLine, Refund, TillReceipt } from './orders'
import { OrderKind } from '../../src/constants/order'
import { moveMoney } from './cards'
import { LineType } from './carts'
import { Business } from './goods'
import { sum, toCents } from './money'
import { amountOfLine, newOrder, NO_FEE, secondsOf } from './orders'

const MINUTE = 60
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

type Shelf = (name: string) => Goods | undefined
/**
 * Number of pieces by goods name. It can be a fraction for goods sold by weight, such as 1.5.
 */
type Pieces = Record<string, number>

const DELIVERY = { ...NO_FEE, cost: 500, full: 500, detail: [{ name: '基础配送费', cost: '5.00' }] }

/** Returns a function that creates an order as if it had been placed `age` seconds before the services started. */
function seeder(now: Date, shelf: Shelf, common: Pick<Order, 'storeId'> & Partial<Order>) {
  const seconds = secondsOf(now)
  // `isPaid` is taken out of the options because it is no field of an order; it only decides
  // whether `paid` is set.
  return (age: number, pieces: Pieces, { isPaid = true, ...more }: Partial<Order> & { isPaid?: boolean } = {}) => {
    // A name that the shelf doesn't know adds no line, so the order is created without those
    // goods.
    const lines = Object.entries(pieces).flatMap(([name, num]) => lineOf(shelf(name), num, more.kind))
    const fee = more.fee ?? NO_FEE
    const created = seconds - age
    // Later spreads win: `more` can replace the shared store or the computed amount, as the coupon
    // pack does with 990 instead of 0. `fee` comes last, so that it falls back to `NO_FEE` even if
    // `more` holds an undefined one.
    return newOrder({ created, ...(isPaid && { paid: created + 20 }), lines, amount: sum(lines, amountOfLine) + fee.cost, ...common, ...more, fee })
  }
}

function lineOf(goods: Goods | undefined, num: number, kind?: OrderKind): OrderLine[] {
  if (!goods)
    return []
  // Rounded again because a fractional `num` can leave part of a cent. `promotionOff` is the
  // difference to the same sum at the promotion price: 2 pieces at 12.90, reduced to 9.90, give
  // 2580 and 600, so `amountOfLine` returns 1980. Without a promotion it is 0.
  const full = Math.round(toCents(goods.retail) * num)
  return [{
    cart_id: '',
    goods_id: goods.goods_id,
    num,
    type: LineType.Regular,
    business: kind === OrderKind.NATIONWIDE_DELIVERY ? Business.Nationwide : kind === OrderKind.PRE_SALE_GOODS ? Business.PreSale : Business.Instant,
    billId: '',
    properties: [],
    full,
    surcharge: 0,
    promotionOff: full - Math.round(toCents(goods.promotion ?? goods.retail) * num),
    pointsOff: 0,
    couponOff: 0,
    cardOff: 0,
    points: 0,
  }]
}

/** The orders of a customer who has just begun: one is paid and booked for later, one still has to be paid. */
export function seedOrders(now: Date, shelf: Shelf, address: Address): Order[] {
  // `packedFrom` lies four hours ahead, and `roadOf` starts no earlier than that, so the first
  // order stays `PAID` until then.
  const order = seeder(now, shelf, { storeId: '1001', address, contact: { consignee: address.consignee, mobile: address.mobile }, scoreMobile: address.mobile })
  return [
    order(5 * MINUTE, { '西兰花 350g': 2, '每日鲜牛奶 950ml': 1 }, { order_id: '20260001', packedFrom: secondsOf(now) + 4 * HOUR, advance_time: '18:00-19:00' }),
    order(MINUTE, { '黄牛腱子 350g': 1 }, { order_id: '20260002', isPaid: false }),
  ]
}

const parcel = { kind: OrderKind.NATIONWIDE_DELIVERY, way: 'parcel' } as const
const booked = (kind: 2 | 3, name: string, time: string) => ({ kind: OrderKind.PRE_SALE_GOODS, way: kind === 2 ? 'pickup' : 'parcel', booked: { kind, name, time } } as const)

/** Orders in every state and of every kind that the app's pages show differently. */
export function ordersOfAllKinds(now: Date, shelf: Shelf, address: Address, storeId: string, cards: Card[]): Order[] {
  const order = seeder(now, shelf, { storeId, address, contact: { consignee: address.consignee, mobile: address.mobile }, scoreMobile: address.mobile })
  const cake = { '手作鲜果生日蛋糕 6寸': 1 }
  const crab = { '阿拉斯加野生帝王蟹熟冻整只礼盒 附食用剪刀与姜醋汁 1只约2kg': 1 }
  const dinner = { '西兰花 350g': 2, '黄牛腱子 350g': 1, '番茄火锅底料 200g': 1 }
  // `checkoutId` must equal the `order_id` of the first of the four orders that use it.
  // `paidTogether` finds them by it, so they are paid or cancelled as one.
  const merged = { isPaid: false, checkoutId: '20260110' }
  // Ages are matched to `ROADS`, counted from 20 seconds after creation. The 8-minute order was
  // paid 460 seconds ago, past 360 but not 960, so the rider is delivering it. The 3-day parcel
  // has a later `packedFrom`; otherwise it would arrive 20 seconds after the start.
  return [
    order(30 * DAY, dinner, { order_id: '20260101', isFinished: true }),
    ...formerOrders(order),
    ...purchases(order, cards),
    order(3 * DAY, { '鼓浪屿馅饼 8枚': 2, '安溪铁观音 125g': 1, '每日坚果 7包': 1 }, { order_id: '20260104', ...parcel, packedFrom: secondsOf(now) - DAY, fee: { ...DELIVERY, cost: 1000, full: 1000 } }),
    order(2 * DAY, {}, { order_id: '20260105', kind: OrderKind.PRE_SALE_PROJECT, way: 'at once', pack: { id: '7001', name: '周末鲜食券包', points: 100, quantity: 1 }, amount: 990 }),
    order(DAY, dinner, { order_id: '20260106', fee: DELIVERY }),
    ...ordersWithRefunds(now, order),
    order(HOUR, dinner, { order_id: '20260107', isPaid: false, canceled: secondsOf(now) - HOUR + 15 * MINUTE, cancelReason: '超时未支付' }),
    order(10 * MINUTE, { '西兰花 350g': 1, '羊肉卷 300g': 2 }, { order_id: '20260108', way: 'pickup', mode: 1 }),
    order(8 * MINUTE, dinner, { order_id: '20260109', fee: DELIVERY, memo: '放在门口' }),
    order(2 * MINUTE, dinner, { order_id: '20260110', ...merged, fee: DELIVERY }),
    order(2 * MINUTE, cake, { order_id: '20260111', ...merged, ...booked(2, '到店自提', '明天 14:00-18:00') }),
    order(2 * MINUTE, crab, { order_id: '20260112', ...merged, ...booked(3, '快递', '') }),
    order(2 * MINUTE, { '鼓浪屿馅饼 8枚': 1 }, { order_id: '20260113', ...merged, ...parcel }),
    order(MINUTE, dinner, { order_id: '20260114', packedFrom: secondsOf(now) + 4 * HOUR, advance_time: '18:00-19:00' }),
    order(MINUTE, { '黄牛腱子 350g': 1 }, { order_id: '20260115', isPaid: false }),
  ]
}

type Seed = ReturnType<typeof seeder>

/** Finished orders from two stores, all more than a month old. */
function formerOrders(order: Seed) {
  const baskets: Pieces[] = [{ '西兰花 350g': 2, '每日鲜牛奶 950ml': 1 }, { '黄牛腱子 350g': 1, '番茄火锅底料 200g': 1, '羊肉卷 300g': 2 }, { '红颜草莓 300g': 1 }]
  // Ages run from 32 to 71 days in steps of three. `isFinished` keeps `keepUp` from offering these
  // orders for evaluation.
  return Array.from({ length: 14 }, (_, at) =>
    order((32 + 3 * at) * DAY, baskets[at % baskets.length], { order_id: `202512${String(at + 1).padStart(2, '0')}`, storeId: at % 4 === 1 ? '2001' : '4001', isFinished: true }))
}

/** Purchases at a store's till: one paid with a card and WeChat, one with two cards. */
function purchases(order: Seed, [large, small]: Card[]) {
  const atTill = { kind: OrderKind.OFFLINE, way: 'at once' } as const
  const pay = (bought: Order, cents: Map<Card, number>, ...others: TillReceipt['payments']) => {
    // Charge the cards before building the receipt: `left` is read from the balance afterwards.
    cents.forEach((one, card) => moveMoney(card, -one, bought.storeId, bought.created))
    const byCards = [...cents].map(([card, one]) => ({ name: '卡券支付', cents: one, left: toCents(card.balance) }))
    return { ...bought, till: { flowNo: `9001${bought.order_id.slice(-4)}`, terminal: '01', payments: [...byCards, ...others] } }
  }
  // The older purchase comes first, so that the large card's movements and remaining balances
  // follow the order of time. Both cards must exist, since their balances are read.
  return [
    pay(order(6 * DAY, { '平和琯溪蜜柚 1个约1.2kg': 1.5, '北海道吐司 400g': 1 }, { order_id: '20260102', ...atTill }), new Map([[large, 2000]]), { name: '微信支付', cents: 1325 }),
    pay(order(5 * DAY, { '每日鲜牛奶 950ml': 2 }, { order_id: '20260103', ...atTill }), new Map([[small, 2000], [large, 1580]])),
  ]
}

/** Orders with one refund each: just asked for, agreed, paid back and refused. */
function ordersWithRefunds(now: Date, order: Seed) {
  // Ages are measured against the limits in `refundStatus`: 10 seconds is below 120, so still
  // asked for; 300 is agreed; 20 hours is past 600, so paid back. The last has a refusal, which
  // counts once 120 seconds have passed.
  const ages: [age: number, refusal?: string][] = [[10], [5 * MINUTE], [20 * HOUR], [21 * HOUR, '商品已食用过半，无法退款']]
  return ages.map(([age, refusal], at) => {
    // At 22 hours or more, each order was completed before its refund was requested.
    const found = order(22 * HOUR + at * MINUTE, { '红颜草莓 300g': 1, '羊肉卷 300g': 2 }, { order_id: `2026020${at + 1}` })
    // Only the first line goes back, hence `isWhole: false` and no fees. At least one of the two
    // goods must be on the shelf, or there is no line to refund.
    const [line] = found.lines
    const refund: Refund = { refund_id: `2026030${at + 1}`, created: secondsOf(now) - age, goods: [{ line, num: line.num, cents: amountOfLine(line), byCards: 0, points: 0 }], feeCents: 0, feeByCards: 0, reason: '商品质量问题', desc: '底层有几颗压坏了', proofs: [], isWhole: false, refusal }
    return { ...found, refunds: [refund] }
  })
}

/** Purchases at a till that no member has added to their orders yet, by the code on the receipt. */
export function unboundPurchases(now: Date, shelf: Shelf): Order[] {
  // No address, contact or `scoreMobile` is given, as the purchase belongs to no member yet. The
  // `order_id` is random, while `flowNo` is fixed so that the receipt can be found.
  return [
    seeder(now, shelf, { storeId: '1001' })(HOUR, { '北海道吐司 400g': 1, '每日鲜牛奶 950ml': 1 }, { kind: OrderKind.OFFLINE, way: 'at once', till: { flowNo: '90010009', terminal: '01', payments: [{ name: '微信支付', cents: 3180 }] } }),
  ]
}
