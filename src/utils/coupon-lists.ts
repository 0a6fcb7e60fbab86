import { queryClient } from './query-client'

/** Everything that shows which coupons and packs the member has, by the beginning of its `queryKey`. */
export const COUPON_LISTS = {
  instant: '/api/coupon/couponloglist',
  preSale: '/bookapi/coupon/couponloglist',
  packs: '/api/specialcouponpackage/sendlog',
  packCoupons: '/api/specialcouponpackage/sendlogdetail',
  /** Coupons that the coupon centre or a friend gives away. Both answers also tell what the member has taken. */
  centre: '/api/couponcollectioncenter/coupon',
  gift: '/api/coupon/getinfobytoken',
}

/** Loads these lists again. To be called when the member has got a coupon, or has one less. */
export async function refreshCoupons() {
  await Promise.all(Object.values(COUPON_LISTS).map(list => queryClient.invalidateQueries({ queryKey: [list] })))
}
