import type { CouponRow } from './coupons'
import type { Member } from './members'
import type { Order } from './orders'
import { givePack } from './coupon-account'
import { sum } from './money'
import { payOrder } from './orders'

/** A pack of coupons that the chain sells. */
export interface PackOffer {
  id: string
  name: string
  /** In yuan; 0 if the pack costs only points. */
  price: number
  points: number
  rows: CouponRow[]
  /** How much a customer saves with the pack, in yuan. */
  saves: number
  /** How many packs there were at the start, for all members together. */
  stock: number
  /** How many one member may buy; 0: any number. */
  limit: number
  picture: string
  phase?: 'not begun' | 'over'
}

const picture = (name: string) => `xcx/coupon/packs/${name}.png`

export const PACKS: PackOffer[] = [
  { id: '7001', name: '周末鲜食券包', price: 9.9, points: 100, saves: 21, stock: 500, limit: 3, picture: picture('weekend'), rows: [['券包生鲜券', 1, 12, 79], ['券包水果券', 1, 6, 39], ['券包免运费券', 2, 0, 0]] },
  { id: '7002', name: '早餐牛奶面包券包', price: 4.9, points: 0, saves: 9, stock: 4, limit: 0, picture: picture('breakfast'), rows: [['券包早餐券', 1, 3, 19], ['券包乳品券', 1, 6, 39]] },
  { id: '7003', name: '积分专享券包', price: 0, points: 200, saves: 8, stock: 500, limit: 2, picture: picture('points'), rows: [['券包零食券', 1, 8, 49]] },
  { id: '7004', name: '火锅聚会券包', price: 19.9, points: 0, saves: 40, stock: 0, limit: 1, picture: picture('hotpot'), rows: [['券包火锅券', 1, 40, 199]] },
  { id: '7005', name: '新年年货券包', price: 29.9, points: 0, saves: 60, stock: 500, limit: 1, picture: picture('new-year'), phase: 'not begun', rows: [['券包年货券', 1, 60, 299]] },
  { id: '7006', name: '中秋团圆券包', price: 19.9, points: 0, saves: 30, stock: 0, limit: 1, picture: picture('moon'), phase: 'over', rows: [['券包团圆券', 1, 30, 159]] },
]

export const findPack = (id: unknown) => PACKS.find(one => one.id === String(id))

/** Returns how many of these packs a member has ordered, paid or not. Cancelled orders don't count. */
export function boughtBy({ orders }: Member, { id }: PackOffer) {
  return sum(orders, ({ pack, canceled }) => pack?.id === id && !canceled ? pack.quantity : 0)
}

export function stockOf(pack: PackOffer, members: Member[]) {
  return Math.max(pack.stock - sum(members, member => boughtBy(member, pack)), 0)
}

export function leftFor(pack: PackOffer, member: Member | undefined, members: Member[]) {
  const stock = stockOf(pack, members)
  return pack.limit ? Math.max(Math.min(pack.limit - (member ? boughtBy(member, pack) : 0), stock), 0) : stock
}

/** Marks an order as paid, and gives the member the coupon packs in it, if any. A second call does nothing. */
export function payAndDeliver(member: Member, order: Order, now: Date) {
  const pack = order.pack && findPack(order.pack.id)
  if (!payOrder(member, order, now) || !order.pack || !pack)
    return
  for (let piece = 0; piece < order.pack.quantity; piece++)
    givePack(member, pack.picture, pack.rows)
}
