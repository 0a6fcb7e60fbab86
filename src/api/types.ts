import type { DeliveryType, DeliveryTypeItem } from '@/constants/delivery'

/** A store as the store service describes it. */
export interface StoreRecord {
  store_id: string
  name: string
  /** It can deliver to the place that the call asked about. */
  is_deliverable: boolean
  delivery_type_list: DeliveryTypeItem[]
  store_code?: string | null
  code?: string | null
  company_id?: string | null
  company_name?: string | null
  /** The store that serves this one; none: absent, empty or 0. */
  service_store_id?: number | string | null
  half_period_list?: HalfDayPeriod[] | null
  /** Above 0: orders come from a warehouse. */
  entity_store_id?: number | string | null
  /** Not empty: orders come from a warehouse. */
  alias_name?: string | null
  status?: string | number
  store_type?: number
  /** The shop that a pre-warehouse belongs to; none: empty or "0". */
  bind_store_id?: string
  /** Metres from the place that the call asked about. */
  distance?: number
  address?: string
  mobile?: string
  longitude?: number | string
  latitude?: number | string
  deliver_time?: string
}

/** A half-day delivery: ordered before one time, delivered before another. */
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

/** Where the customer shops, and to where it is brought. */
export interface ShopFields {
  store_id: string
  delivery_type: DeliveryType
  city?: string
  latitude?: number
  longitude?: number
}
