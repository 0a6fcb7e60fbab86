import { queryClient } from './query-client'

/** What shows which coupons and packs the member has, by what its queries begin with. */
export const COUPON_LISTS = {
  instant: '/api/coupon/couponloglist',
  preSale: '/bookapi/coupon/couponloglist',
  packs: '/api/specialcouponpackage/sendlog',
  packCoupons: '/api/specialcouponpackage/sendlogdetail',
  /** What the coupon centre gives out, and what a friend does: both know what was taken. */
  centre: '/api/couponcollectioncenter/coupon',
  gift: '/api/coupon/getinfobytoken',
}

/** To be called when the member has got a coupon, or has one less. */
export async function refreshCoupons() {
  await Promise.all(Object.values(COUPON_LISTS).map(list => queryClient.invalidateQueries({ queryKey: [list] })))
}
