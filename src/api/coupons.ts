import type { CouponClaimState, CouponPackStatus, CouponStatus } from '@/constants/coupons'
import type { DeliveryType } from '@/constants/delivery'
import type { CouponTerms } from '@/utils/coupon-worth'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { toNumber } from '@/utils/numeric'
import { listOf, recordOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** A coupon that the member has, or several identical ones. */
export interface UserCoupon extends CouponTerms {
  coupon_id: Numeric
  name: string
  amount: number
  use_amount: number
  /** A `CouponStatus`, as number or text. */
  status: Numeric
  /** The validity in words. */
  use_time: string
  city: string
  /** Can have several lines. */
  use_note?: string
  /** How many identical coupons the member has. */
  num: number
  /** "1": it can be given to a friend. */
  is_support_transfer?: Numeric
  /** The page that opens when the customer wants to use the coupon. */
  app_pathurl?: string
  /** The title and the picture of the WeChat card with which a friend can claim the coupon. */
  share_link_title?: string
  share_link_image?: string
}

/** A coupon, as red packets, member benefits and reminders show it. */
interface NewCoupon extends CouponTerms {
  coupon_id: string
  name: string
  /** The page that opens when the customer wants to use the coupon. */
  app_pathurl?: string
}

/** Coupons of one kind that the customer was given. */
export interface ReceivedCoupon extends NewCoupon {
  coupon_num: Numeric
  end_date: string
}

/** A new customer's coupon that ends soon. */
export interface ExpiringCoupon extends NewCoupon {
  /** Unix seconds. */
  end_time: number
  /** Which goods it is for. */
  goods_type_name: string
  /** The validity in words. */
  use_time: string
}

export interface CouponPackLog {
  id: Numeric
  img: string
  status: Numeric
}

const PAGE = 10

type Answer = (Omit<UserCoupon, 'amount' | 'use_amount' | 'num'> & { amount: Numeric, use_amount: Numeric, num?: Numeric })[] | null

function readCoupons(coupons: Answer): UserCoupon[] {
  return listOf(coupons).map(coupon => ({
    ...coupon,
    amount: toNumber(coupon.amount),
    use_amount: toNumber(coupon.use_amount),
    num: toNumber(coupon.num),
  }))
}

/** Returns the member's coupons for instant orders. Pre-sale orders have coupons of their own. */
export async function getInstantCoupons(page: number, status: CouponStatus, options?: CallOptions) {
  return readCoupons(await requestClient.post<Answer>('api/coupon/couponloglist/', { page, count: PAGE, status, use_scene: 1 }, options))
}

export async function getPreSaleCoupons(page: number, status: CouponStatus, options?: CallOptions) {
  return readCoupons(await requestClient.post<Answer>('bookapi/coupon/couponloglist/', { page, count: PAGE, status }, options))
}

export async function getCouponPackLogs(page: number, status: CouponPackStatus, options?: CallOptions) {
  return listOf(await requestClient.post<CouponPackLog[] | null>('api/specialcouponpackage/sendlog', { page, count: PAGE, status }, options))
}

export async function getCouponsOfPack(id: string, options?: CallOptions) {
  return readCoupons(await requestClient.post<Answer>('api/specialcouponpackage/sendlogdetail', { id }, options))
}

export const exchangeInstantCode = (coupon_code: string) => requestClient.write('api/coupon/exchangecouponcode/', { coupon_code })
export const exchangePreSaleCode = (coupon_code: string) => requestClient.write('bookapi/coupon/exchangecouponcode/', { coupon_code })

/** Offers a coupon to a friend, who can claim it with the returned token. */
export const shareCoupon = (coupon_id: Numeric) => requestClient.write<{ share_token: string }>('/api/coupon/share', { coupon_id })

/** A coupon that a friend offers. */
export interface TransferredCoupon {
  /** May hold line breaks. */
  title?: string
  name?: string
  amount?: Numeric
  use_amount?: Numeric
  desc?: string
}

export interface TransferredCouponInfo {
  coupon_info?: TransferredCoupon | null
  /** `status`: a `TransferStatus`. */
  transfer_info?: { status?: Numeric } | null
}

export function getTransferredCoupon(share_token: string, options?: CallOptions) {
  return requestClient.post<TransferredCouponInfo | null>('/api/coupon/getinfobytoken', { share_token }, options)
}

/** If the claim fails, the caller tells the customer why. */
export function claimTransferredCoupon(share_token: string) {
  return requestClient.write('/api/coupon/receive', { share_token }, { showError: false, tellNoAnswer: true, tellLoginLost: true })
}

/** A coupon that the coupon centre gives out. */
export interface CenterCoupon {
  id: Numeric
  coupon_id: Numeric
  coupon_collection_center_id: Numeric
  /** For a coupon that can be claimed only at certain hours, this picture shows the whole coupon. */
  pic_url: string
  coupon_name: string
  amount: Numeric
  use_amount: Numeric
  coupon_note?: string
  /** How many more the member may claim, and how many they have claimed. */
  user_less_number: Numeric
  log_number: Numeric
  app_pathurl?: string
}

export interface CouponCenterAdvert {
  pic_url: string
  path?: string | null
  pathurl?: string | null
  appid?: string | null
}

/** When scarce coupons can be claimed. The times are in Unix seconds. */
export interface CouponFlashWindow {
  coupon_status: CouponClaimState
  apply_start_time: Numeric
  apply_end_time: Numeric
}

interface CouponCenterAnswer {
  advert?: CouponCenterAdvert[] | null
  /** An empty list means that there is no such module, here and in `tab_module`. */
  flash_module?: { coupon_collection_center?: CouponFlashWindow, coupon_list?: CenterCoupon[] } | never[] | null
  tab_module?: { coupon_list?: CenterCoupon[] } | never[] | null
}

export interface CouponCenterFields {
  delivery_type: DeliveryType
  latitude?: Numeric
  longitude?: Numeric
  store_id: string
}

export async function getCouponCenter(body: CouponCenterFields, options?: CallOptions) {
  const answer = await requestClient.post<CouponCenterAnswer | null>('api/couponcollectioncenter/coupon', body, options)
  const flash = recordOf(answer?.flash_module)
  const window = flash?.coupon_collection_center
  return {
    advert: answer?.advert?.[0],
    window: window && { ...window, coupon_status: toNumber(window.coupon_status) as CouponClaimState },
    flashCoupons: listOf(flash?.coupon_list),
    coupons: listOf(recordOf(answer?.tab_module)?.coupon_list),
  }
}

export function sendCoupon(body: { store_id: string, coupon_id: Numeric, coupon_collection_center_id: Numeric }) {
  return requestClient.write('api/couponcollectioncenter/sendcoupon', body)
}
