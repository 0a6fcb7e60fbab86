import { randomInt } from 'node:crypto'

/** A coupon that a member has. */
export interface Coupon {
  coupon_id: string
  /** 1: off the goods, 2: off the delivery fee. */
  coupon_type: 1 | 2
  amount: number
  /** The order value from which it applies; 0: any. */
  use_amount: number
  name: string
  goods_type_name: string
  /** Unix seconds. */
  end_time: number
  app_pathurl: string
  /** Given to a new member. */
  isForNewcomer: boolean
  /** The coupon can be combined with other stackable ones. All others can only be used alone. */
  isStackable?: boolean
  /** An order with this coupon can't be paid with cards. */
  isWithoutCards?: boolean
  /** For goods booked in advance; it takes nothing off other orders. */
  isPreSale?: boolean
  /** The only city in which the coupon can be used; if missing, it can be used everywhere. */
  city?: string
  /** The conditions of use, in one or more lines. */
  use_note?: string
  /** The member can give the coupon to a friend. */
  isTransferable?: boolean
  /** The id of the bought pack that the coupon was in. */
  packId?: string
}

export type CouponRow = [name: string, type: Coupon['coupon_type'], amount: number, from: number]

const NEWCOMER: CouponRow[] = [['新人满减券', 1, 15, 59], ['新人立减券', 1, 8, 29], ['新人免运费券', 2, 6, 39]]
const RED_PACKET: CouponRow[] = [['红包满减券', 1, 5, 49], ['红包免运费券', 2, 0, 0]]

const DAY = 86_400

export function newCoupon([name, coupon_type, amount, use_amount]: CouponRow, days: number, more: Partial<Coupon> = {}): Coupon {
  return {
    coupon_id: String(randomInt(10 ** 9, 10 ** 10)),
    coupon_type,
    amount,
    use_amount,
    name,
    goods_type_name: '全场商品可用',
    end_time: Math.floor(Date.now() / 1000) + days * DAY,
    app_pathurl: '',
    isForNewcomer: false,
    ...more,
  }
}

/** Further coupons that a new member can take, by id. */
export const WELCOME_COUPONS = new Map(([['新人生鲜券', 1, 5, 39], ['新人水果券', 1, 3, 19], ['新人零食券', 1, 8, 59]] satisfies CouponRow[])
  .map((row, at) => [String(2001 + at), row]))

export const welcomeCoupon = (id: string, row: CouponRow): Coupon => newCoupon(row, 7, { coupon_id: id, isForNewcomer: true })
export const newcomerCoupons = () => NEWCOMER.map(row => newCoupon(row, 2, { isForNewcomer: true }))
export const redPacketCoupons = () => RED_PACKET.map(row => newCoupon(row, 7))
