import type { StorePeriod } from './home'
import type { OpenCity, StoreRecord } from './types'
import type { DeliveryType } from '@/constants/delivery'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'
import { readPeriods } from './home'

interface StoreInfoBody {
  store_id: string
  /** The position of the phone. */
  latitude: string
  longitude: string
  /** The position of the delivery address. */
  address_latitude?: string
  address_longitude?: string
}

/** Returns one store if `returntype` is "one", otherwise a list. */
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

/** Loads the days and periods in which the store can deliver to the address, or the customer can collect the goods. */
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

/** A picture that shows where the chain delivers. */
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
  /** May contain the minutes until closing, which `useClosingNotice` counts down. */
  close_notice?: string
  close_notice_img?: string
}

export function getClosingNotice(body: { store_id: string, delivery_type: DeliveryType }, options?: CallOptions) {
  return requestClient.post<ClosingNotice | null>('api/store/closingNotice', body, options)
}

export const getOpenCities = (options?: CallOptions) => requestClient.post<OpenCity[]>('api/store/getopencity', undefined, options)
