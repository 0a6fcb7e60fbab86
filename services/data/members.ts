import type { EnergyAccount, PointsAccount } from './accounts'
import type { Address, AddressRow } from './addresses'
import type { CardOrder } from './card-orders'
import type { Card } from './cards'
import type { CartLine } from './carts'
import type { Complaint } from './complaints'
import type { CouponHolder } from './coupon-account'
import type { Goods } from './goods'
import type { Mailbox } from './messages'
import type { Exchange } from './points-items'
import type { SavedAnswer } from './questionnaires'
import type { StoreSuggestion } from './store-suggestions'
import { energyHistory, givePointsHistory, usualEnergy } from './accounts'
import { addressOf } from './addresses'
import { newCardOrder } from './card-orders'
import { cardsOfAllKinds, demoBalances, demoCards } from './cards'
import { LineType, newLine } from './carts'
import { seedComplaints } from './complaints'
import { giveCouponsOfAllKinds } from './coupon-seeds'
import { newcomerCoupons } from './coupons'
import { isoDay, startOf } from './days'
import { Business } from './goods'
import { newMailbox, seedMessages } from './messages'
import { ordersOfAllKinds, seedOrders } from './order-seeds'
import { secondsOf } from './orders'
import { usualAnswers } from './questionnaires'
import { seedSuggestions } from './store-suggestions'

export interface Member extends PointsAccount, EnergyAccount, CouponHolder {
  member_id: number
  uid: string
  name: string
  mobile: string
  avatar: string
  /** What the member has exchanged for points, and what they have given back. */
  exchanges: Exchange[]
  /** Until when the member keeps a level without enough energy for it, in Unix seconds; 0 if that is not the case. */
  levelEnds: number
  /** How often the member has taken each benefit, by `rule_id`. */
  benefitsTaken: Map<string, number>
  /** The answers to the questionnaires of the member programme, by question id. */
  answers: Map<number, SavedAnswer>
  addresses: Address[]
  cart: CartLine[]
  /** Ids of the gifts chosen, by promotion. */
  gifts: Map<string, string[]>
  cards: Card[]
  /** The cards that make up the member's balance. */
  balances: Card[]
  /** Notes of earlier orders, the newest first. */
  memos: { id: number, content: string }[]
  /** The mobile number that gets the points of the member's orders; empty if it is the member's own. */
  scoreMobile: string
  /** The id of the address for which an order was last priced. */
  pricedFor?: string
  /** The chosen bag for the goods of the next order. */
  bag?: { id: number, isForPoints: boolean }
  cardOrders: CardOrder[]
  /** "yyyyMMdd", empty: not told. */
  birthday: string
  /** 0 not told, 1 male, 2 female. */
  gender: number
  mailbox: Mailbox
  /** The newest first. */
  complaints: Complaint[]
  storeSuggestions: StoreSuggestion[]
  /** How many different goods the member can still buy at the taste-fresh price. */
  tasteFreshTimes: number
  /** Keys of what happens only once for the member, such as a gift taken or a reminder switched off. */
  done: Set<string>
  /** Ids of sold-out goods. The member wants to be told when they are in stock again. */
  awaited: Set<string>
  /** By goods id. */
  favourites: Map<string, Favourite>
  /** Ids of the message templates switched off. */
  mutedNotices: Set<string>
}

interface Favourite {
  id: string
  /** The price when the member added the favourite, in yuan. */
  price: number
}

/** Favourites of all kinds: one is cheaper now, one has options, one is booked in advance, and some are sold out. */
const FAVOURITES = ['谷物鲜鸡蛋 10枚', '烟台红富士 4个装', '东海大黄鱼 400g', '手作鲜果生日蛋糕 6寸', '云南蓝莓 125g', '智利车厘子 500g', '安岳黄柠檬 3个装']

/** A cart with every kind of line, including those that a customer gets only after several steps. */
const CART_OF_ALL_KINDS: Parameters<typeof newLine>[0][] = ([
  { goods_id: '103081', num: 2 },
  { goods_id: '154061', num: 1, type: LineType.Points, billId: '3102' },
  { goods_id: '162021', num: 1, type: LineType.Test, billId: '3018' },
  { goods_id: '141012', num: 1, type: LineType.Stamps, billId: '3017' },
  // The gift for reaching a new level.
  { goods_id: '181011', num: 1, type: LineType.Gift },
  // Its preparation is no longer offered.
  { goods_id: '123011', num: 1, properties: [19, 21] },
  // One with more pieces than are in stock, one that is sold out, and one whose flash sale is over.
  { goods_id: '141071', num: 5 },
  { goods_id: '112021', num: 1 },
  { goods_id: '114041', num: 1 },
  // One that has to be booked and has no time yet, and one that goes by parcel.
  { goods_id: '143101', num: 1, business: Business.PreSale },
  { goods_id: '182031', num: 1, business: Business.Nationwide },
]).map(line => ({ store_id: '1001', ...line }))

const MEMBERS: [name: string, mobile: string, score: number, rank: number, addresses: AddressRow[], cart: Parameters<typeof newLine>[0][]][] = [
  ['林小禾', '13800000001', 1280, 2, [
    ['1', 0, '软件园二期', '观日路26号302', 24.4841, 118.1842, '公司'],
    ['1', 2, '五缘公寓', '3栋1201', 24.5274, 118.1758, '家'],
    ['2', 1, '丰泽新村', '12栋501', 24.8951, 118.6049, '爸妈家'],
  ], [
    { store_id: '1001', goods_id: '101011', num: 2 },
    { store_id: '1001', goods_id: '121011', num: 1 },
  ]],
  ['陈大海', '13800000002', 0, 0, [], []],
  ['黄月明', '13800000003', 36500, 4, [['4', 2, '科技园', '南区9栋88', 22.5385, 113.9463, '公司']], CART_OF_ALL_KINDS],
  ['王思远', '13800000004', 90, 1, [['5', 2, '星海人家', '5栋2单元602', 38.8835, 121.5811, '家']], []],
]

/** Members' mobile numbers by their WeChat or Apple account: "wechat:<code>" or "apple:<identity token>". */
const BOUND_ACCOUNTS = { 'wechat:wechat-member': '13800000001', 'apple:apple-member': '13800000003' }

export function createMembers(now: Date, shelf: (name: string) => Goods | undefined) {
  const all = MEMBERS.map(([name, mobile, score, rank, addresses, cart], index): Member => ({
    ...newMember(10001 + index, mobile),
    name,
    score,
    rank,
    energy: usualEnergy(rank),
    energyMoves: energyHistory(usualEnergy(rank), secondsOf(now)),
    answers: rank ? usualAnswers(name) : new Map(),
    addresses: addresses.map((row, at) => addressOf(row, name, mobile, `${10001 + index}${at + 1}`, at === 0)),
    cart: cart.map(newLine),
    coupons: index === 3 ? newcomerCoupons() : [],
    cards: rank > 1 ? demoCards('1001', secondsOf(now)) : [],
    balances: rank > 1 ? demoBalances('1001', secondsOf(now)) : [],
    cardOrders: index === 0 ? [newCardOrder({ order_id: '20260901', created: secondsOf(now), storeId: '1001', amount: 20000 })] : [],
    tasteFreshTimes: index === 0 ? 2 : 0,
  }))
  all.forEach(member => givePointsHistory(member, secondsOf(now)))
  const [first, , third] = all
  first.orders = seedOrders(now, shelf, first.addresses[0])
  third.cards.push(...cardsOfAllKinds())
  Object.assign(third, { energy: 5200, energyMoves: energyHistory(5200, secondsOf(now)), levelEnds: startOf(now, 7, '') - 1, birthday: bornThisMonth(now) })
  third.orders = ordersOfAllKinds(now, shelf, third.addresses[0], '4001', third.cards.slice(3))
  giveCouponsOfAllKinds(third, third.orders[0])
  const created = secondsOf(now)
  seedMessages(all, created)
  third.complaints = seedComplaints(third, created)
  third.storeSuggestions = seedSuggestions(third.mobile, created)
  third.cardOrders = [
    newCardOrder({ created, storeId: '4001', amount: 20000 }),
    newCardOrder({ created: created - 86_400, paid: created - 86_300, paidBy: '63', storeId: '4001', amount: 10000 }),
    newCardOrder({ created: created - 2 * 86_400, storeId: '4001', amount: 30000 }),
  ]
  FAVOURITES.map(shelf).forEach((goods, at) => goods && third.favourites.set(goods.goods_id, { id: String(8001 + at), price: goods.retail + (at ? 0 : 2) }))
  const byMobile = (mobile: string) => all.find(member => member.mobile === mobile)
  let lastId = 10000 + all.length
  const accounts = new Map(Object.entries(BOUND_ACCOUNTS).map(([account, mobile]) => [account, byMobile(mobile)!]))

  return {
    all,
    accounts,
    byMobile,
    /** Returns the member with a mobile number, or creates one if the number is new. */
    join(mobile: string) {
      const known = byMobile(mobile)
      if (known)
        return { member: known, isNew: false }
      const member = newMember(++lastId, mobile)
      all.push(member)
      return { member, isNew: true }
    },
    remove(member: Member) {
      all.splice(all.indexOf(member), 1)
      for (const [account, owner] of accounts) {
        if (owner === member)
          accounts.delete(account)
      }
    },
  }
}

/** Returns a birthday in this month, but not today, because the home page would celebrate it. */
function bornThisMonth(now: Date) {
  const [, month, day] = isoDay(now).split('-')
  return `1988${month}${day === '15' ? '16' : '15'}`
}

function newMember(id: number, mobile: string): Member {
  return {
    member_id: id,
    uid: `u-${id}`,
    name: `禾岚用户${mobile.slice(-4)}`,
    mobile,
    avatar: '',
    score: 0,
    pointMoves: [],
    exchanges: [],
    rank: 0,
    energy: 0,
    energyMoves: [],
    hasRisen: false,
    levelEnds: 0,
    benefitsTaken: new Map(),
    answers: new Map(),
    addresses: [],
    cart: [],
    gifts: new Map(),
    coupons: newcomerCoupons(),
    couponPacks: [],
    cards: [],
    balances: [],
    orders: [],
    memos: [],
    scoreMobile: '',
    cardOrders: [],
    birthday: '',
    gender: 0,
    mailbox: newMailbox(),
    complaints: [],
    storeSuggestions: [],
    tasteFreshTimes: 1,
    done: new Set(),
    awaited: new Set(),
    favourites: new Map(),
    mutedNotices: new Set(),
  }
}
