import type { DeliveryType, DeliveryTypeItem } from '@/constants/delivery'

/** A store as the store service describes it. */
export interface StoreRecord {
  store_id: string
  name: string
  /** The store can deliver to the place in the request. */
  is_deliverable: boolean
  delivery_type_list: DeliveryTypeItem[]
  store_code?: string | null
  code?: string | null
  company_id?: string | null
  company_name?: string | null
  /** The id of another store that serves this one; missing, empty or 0 if there is none. */
  service_store_id?: number | string | null
  half_period_list?: HalfDayPeriod[] | null
  /** Above 0: orders come from a warehouse. */
  entity_store_id?: number | string | null
  /** Not empty: orders come from a warehouse. */
  alias_name?: string | null
  status?: string | number
  store_type?: number
  /** The id of the shop that a pre-warehouse belongs to; empty or "0" if there is none. */
  bind_store_id?: string
  /** The distance from the place in the request, in metres. */
  distance?: number
  address?: string
  mobile?: string
  longitude?: number | string
  latitude?: number | string
  deliver_time?: string
}

/** A half-day delivery: what is ordered before `push_time` is delivered before `receive_time`. */
export interface HalfDayPeriod {
  title: string
  push_time: string
  receive_time: string
}

/** A saved delivery address. */
export interface AddressRecord {
  address_id: string
  consignee: string
  mobile: string
  province: string
  city: string
  district: string
  province_id?: string | number
  city_id?: string | number
  district_id?: string | number
  address: string
  house_number?: string
  latitude?: number | string
  longitude?: number | string
  is_default?: string
  tag?: string
  label?: string
  tenant_id?: string
}

export interface OpenCity {
  id: string | number
  name: string
  lat: number | string
  lng: number | string
}

/** The store and the delivery type with which the customer shops, and the place to which the goods are delivered. */
export interface ShopFields {
  store_id: string
  delivery_type: DeliveryType
  city?: string
  latitude?: number
  longitude?: number
}
