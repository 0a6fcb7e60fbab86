import type { Coupon, CouponRow } from './coupons'
import type { Order } from './orders'
import { CouponPackStatus, CouponStatus } from '../../src/constants/coupons'
import { newCoupon } from './coupons'
import { newOrderId, paidTogether } from './orders'

/** A pack of coupons that a member has bought. */
export interface CouponPack {
  id: string
  /** Path of its picture. */
  picture: string
}

/** A coupon that a member has or had, and whether it is valid, used or expired. */
export interface HeldCoupon {
  coupon: Coupon
  status: CouponStatus
}

export interface CouponHolder {
  /** The unused coupons, including expired ones. */
  coupons: Coupon[]
  couponPacks: CouponPack[]
  orders: Order[]
}

export const isValid = ({ end_time }: Coupon, now: Date) => end_time * 1000 > now.getTime()

/** Returns all coupons of a member, including expired ones and those used for orders that were not cancelled. */
export function couponsOf(member: CouponHolder, now: Date): HeldCoupon[] {
  const spent = member.orders
    .filter(order => paidTogether(member, order).some(({ canceled }) => !canceled))
    .flatMap(({ taken }) => taken.coupons)
  return [
    ...member.coupons.map(coupon => ({ coupon, status: isValid(coupon, now) ? CouponStatus.NORMAL : CouponStatus.INVALID })),
    ...spent.map(coupon => ({ coupon, status: CouponStatus.USED })),
  ]
}

/** Gives a member a bought pack with its coupons, which can be used like all others. Returns the pack's id. */
export function givePack(member: CouponHolder, picture: string, rows: CouponRow[], days = 30) {
  const id = newOrderId()
  member.couponPacks.push({ id, picture })
  member.coupons.push(...rows.map(row => newCoupon(row, days, { packId: id })))
  return id
}

/** A pack is valid as long as one of its coupons is. After that, it is expired if any coupon expired unused. */
export function statusOfPack(member: CouponHolder, { id }: CouponPack, now: Date) {
  const own = couponsOf(member, now).filter(({ coupon }) => coupon.packId === id)
  if (own.some(({ status }) => status === CouponStatus.NORMAL))
    return CouponPackStatus.NORMAL
  return own.some(({ status }) => status === CouponStatus.INVALID) ? CouponPackStatus.INVALID : CouponPackStatus.USED
}
