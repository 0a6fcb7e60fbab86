import type { Numeric } from './numeric'
import { CouponType } from '@/constants/coupons'
import { toNumber } from './numeric'

export interface CouponTerms {
  /** Some services write it as text. */
  coupon_type: CouponType | `${CouponType}`
  amount?: Numeric
  /** The order value from which the coupon applies. 0 or less: any value. */
  use_amount?: Numeric
}

type Words = [fromValue: string, anyValue: string]

const CASH: Words = ['满{value}减{amount}', '现金券']
const FREE: Words = ['满{value}可用', '无门槛']
const REMINDER: Words = ['满{value}元可用', '无门槛']
const CHECKOUT: Words = ['满{value}立减', '现金券']
const POINTS: Words = ['满{value}减{amount}', '无门槛']
const GIFT: [Words, Words] = [['满{value}减{amount}', '全场可用'], ['满{value}可用', '全场可用']]

const { GOODS, DELIVERY } = CouponType

/** The words with which each place in the app says from which order value a coupon applies. */
const PLACES = {
  /** The member's own coupons. */
  own: { [GOODS]: [CASH, CASH], [DELIVERY]: [CASH, FREE] },
  /** A coupon that was given just now, or that ends soon. */
  reminder: { [GOODS]: [CASH, CASH], [DELIVERY]: [REMINDER, REMINDER] },
  checkout: { [GOODS]: [CHECKOUT, CHECKOUT], [DELIVERY]: [['满{value}减{amount}', '满{value}减{amount}'], FREE] },
  pointsShop: { [GOODS]: [POINTS, FREE], [DELIVERY]: [POINTS, FREE] },
  /** From a friend. */
  gift: { [GOODS]: GIFT, [DELIVERY]: GIFT },
} satisfies Record<string, Record<CouponType, [withAmount: Words, withoutAmount: Words]>>

export const isDeliveryCoupon = ({ coupon_type }: Pick<CouponTerms, 'coupon_type'>) => toNumber(coupon_type) === DELIVERY

/** Returns what a coupon takes off, and its condition. `text` is set for free delivery, which has no amount. */
export function describeCoupon(place: keyof typeof PLACES, coupon: CouponTerms) {
  const { amount, use_amount } = coupon
  const hasAmount = toNumber(amount) > 0
  // A type that this version of the app doesn't know is described like a coupon for goods.
  const type = isDeliveryCoupon(coupon) ? DELIVERY : GOODS
  const [fromValue, anyValue] = PLACES[place][type][hasAmount ? 0 : 1]
  const condition = toNumber(use_amount) > 0 ? fromValue : anyValue
  return {
    amount: amount || 0,
    text: type === DELIVERY && !hasAmount ? '免运费券' : '',
    condition: condition.replace('{value}', String(use_amount)).replace('{amount}', String(amount || 0)),
  }
}
