import type { Coupon } from './coupons'
import type { Member } from './members'
import { randomUUID } from 'node:crypto'
import { TransferStatus } from '../../src/constants/coupons'
import { isValid } from './coupon-account'
import { newCoupon } from './coupons'

/** A coupon that its holder offers to a friend by a link. */
interface Gift {
  coupon: Coupon
  giver: Member
  /** When the coupon was offered, as a timestamp in ms. */
  at: number
  taker?: Member
}

const HOURS_TO_CLAIM = 24
const HOUR = 3_600_000

export function createCouponGifts(members: Member[], start: Date) {
  const gifts = new Map<string, Gift>()
  seed(gifts, members, start.getTime())

  return {
    byToken: (token: string) => gifts.get(token),
    offer(giver: Member, coupon: Coupon, now: Date) {
      const token = randomUUID()
      gifts.set(token, { giver, coupon, at: now.getTime() })
      return token
    },
    statusFor,
    /** Moves the coupon from the giver to the friend, who can't pass it on. */
    claim(gift: Gift, taker: Member) {
      gift.taker = taker
      gift.giver.coupons = gift.giver.coupons.filter(one => one !== gift.coupon)
      taker.coupons.push({ ...gift.coupon, isTransferable: false, packId: undefined })
    },
  }
}

/** Returns the gift's status for the viewer. Until a friend claims the coupon, the giver can still use it. */
function statusFor({ coupon, giver, taker, at }: Gift, viewer: Member | undefined, now: Date) {
  if (viewer === giver)
    return TransferStatus.OWN
  if (taker)
    return taker === viewer ? TransferStatus.CLAIMED : TransferStatus.CLAIMED_BY_ANOTHER
  if (!giver.coupons.includes(coupon) || !isValid(coupon, now))
    return TransferStatus.INVALID
  return now.getTime() - at > HOURS_TO_CLAIM * HOUR ? TransferStatus.TOO_LATE : TransferStatus.OPEN
}

/** Adds gifts with the tokens "GIFT1" to "GIFT6". The number is the `TransferStatus` that the first member sees. */
function seed(gifts: Map<string, Gift>, [first, second, third]: Member[], at: number) {
  const offer = (giver: Member, more: Partial<Gift> = {}) => {
    const coupon = newCoupon(['好友分享满减券', 1, 9.9, 30], 30, { isTransferable: true, use_note: '限即时送订单使用\n不与其他优惠券叠加' })
    giver.coupons.push(coupon)
    return { giver, coupon, at, ...more }
  }
  const take = (taker: Member) => ({ giver: third, coupon: newCoupon(['好友分享满减券', 1, 9.9, 30], 30), at, taker })
  gifts.set('GIFT1', offer(third))
  gifts.set('GIFT2', take(first))
  gifts.set('GIFT3', take(second))
  gifts.set('GIFT4', { giver: third, coupon: newCoupon(['好友分享免运费券', 2, 0, 0], -1), at })
  gifts.set('GIFT5', offer(third, { at: at - 2 * HOURS_TO_CLAIM * HOUR }))
  gifts.set('GIFT6', { giver: first, coupon: newCoupon(['好友分享免运费券', 2, 0, 20], 30), at })
}
