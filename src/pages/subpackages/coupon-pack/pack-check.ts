import type { CouponPackOrderCheck } from '@/api/coupon-packs'

const KEY = 'couponOrderInfo'

/** Hands a checked order to the page that confirms it. Rejects when it can't be kept. */
export async function keepPackCheck(check: CouponPackOrderCheck) {
  await uni.setStorage({ key: KEY, data: check })
}

export const readPackCheck = (): CouponPackOrderCheck | undefined => uni.getStorageSync(KEY) || undefined

export const dropPackCheck = () => uni.removeStorageSync(KEY)
