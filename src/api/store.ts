import type { StorePeriod } from './home'
import type { OpenCity, StoreRecord } from './types'
import type { DeliveryType } from '@/constants/delivery'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'
import { readPeriods } from './home'

interface StoreInfoBody {
  store_id: string
  /** Where the phone is. */
  latitude: string
  longitude: string
  /** Where the goods go. */
  address_latitude?: string
  address_longitude?: string
}

/** Answers one store when `returntype` is "one", a list otherwise. */
export function searchStore<Answer = StoreRecord>(body: object) {
  return requestClient.post<Answer>('api/store/search', body, { showError: false })
}

export function getStoreInfo(body: StoreInfoBody, options?: CallOptions) {
  return requestClient.post<StoreRecord>('api/store/getstoreinfo', body, options)
}

interface StorePeriodsBody {
  store_id: string
  delivery_type: DeliveryType
  latitude: number
  longitude: number
}

/** When the store can deliver to the address, or keep goods for the customer. */
export async function getStorePeriods(body: StorePeriodsBody) {
  return readPeriods(await requestClient.post<StorePeriod[] | null>('/api/index/getstoredeliveryperiod', body))
}

interface SuitableStoresBody {
  store_id: string
  special_coupon_package_id: string
  latitude: string
  longitude: string
  keyword: string
}

/** The stores in which a pack of coupons can be used. */
export function getSuitableStores(body: SuitableStoresBody, options?: CallOptions) {
  return requestClient.post<StoreRecord[]>('/api/specialcouponpackage/suitablestore', body, options)
}

/** Where the chain delivers, as a picture. */
export interface DeliveryRangeConfig {
  pic_url: string
  share_title?: string
  share_pic_url?: string
}

const DELIVERY_RANGE = 250829

export function getDeliveryRange(options?: CallOptions) {
  return requestClient.post<DeliveryRangeConfig>('/api/advert/getservice/', { config_id: DELIVERY_RANGE }, options)
}

interface ClosingNotice {
  /** May hold a number of minutes. */
  close_notice?: string
  close_notice_img?: string
}

export function getClosingNotice(body: { store_id: string, delivery_type: DeliveryType }, options?: CallOptions) {
  return requestClient.post<ClosingNotice | null>('api/store/closingNotice', body, options)
}

export const getOpenCities = (options?: CallOptions) => requestClient.post<OpenCity[]>('api/store/getopencity', undefined, options)
