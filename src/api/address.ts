import type { AddressRecord } from './types'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import * as v from 'valibot'
import { MOBILE_PATTERN } from '@/utils/format'
import { withNumbers } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

export interface AddressCity {
  city_id: string | number
  city: string
}

/** `address_list`: addresses that the store delivers to, or any store if none is given. `address_filter`: the rest. */
export interface AddressListData {
  address_list: AddressRecord[]
  address_filter: AddressRecord[]
  city_list: AddressCity[]
}

/** `instant_address_list`: addresses that a store delivers to. `nationwide_address_list`: those for parcels only. */
export interface AddressSplitData {
  instant_address_list: AddressRecord[]
  nationwide_address_list: AddressRecord[]
  city_list: AddressCity[]
}

/** What the address lists are requested with. A value that is missing is sent as an empty text. */
export interface AddressListRequest {
  /** Where the customer is. */
  city: string
  store_id: string
  selected_address_id: string
}

const id = v.union([v.string(), v.number()])

/** Checks the fields of an address before it is saved. */
export const addressSaveSchema = v.object({
  address: v.string(),
  address_id: v.optional(v.string()),
  city_id: id,
  cityname: v.optional(v.string()),
  consignee: v.string(),
  district_id: id,
  house_number: v.string(),
  is_default: v.optional(v.picklist(['0', '1'])),
  latitude: v.pipe(v.unknown(), v.transform(String)),
  longitude: v.pipe(v.unknown(), v.transform(String)),
  mobile: v.pipe(v.string(), v.regex(MOBILE_PATTERN, '请输入正确的手机号')),
  province_id: id,
  tag: v.nullish(v.string()),
})

export type AddressSavePayload = v.InferOutput<typeof addressSaveSchema>

export enum AddressCheckStatus {
  NORMAL = 1,
  ABNORMAL = 2,
}

interface AddressCheck {
  status: Numeric
  msg?: string
}

export interface AreaIds {
  city_id: string | number
  district_id: string | number
  province_id: string | number
}

export function getAllAddresses<Answer = AddressListData>(body: AddressListRequest, options?: CallOptions) {
  return requestClient.post<Answer>('api/address/all', body, options)
}

export function getSplitAddresses(body: AddressListRequest, options?: CallOptions) {
  return requestClient.post<AddressSplitData>('api/address/splitall', body, options)
}

/** Asks the service whether an address is plausible. If the request fails, the caller tells the customer. */
export async function checkAddress(body: { latitude: number, longitude: number, address: string }) {
  return withNumbers(await requestClient.post<AddressCheck>('api/address/check', body, { showError: false }), 'status')
}

export const getAreaIds = (body: { city: string, district: string }) => requestClient.post<AreaIds>('api/address/getcityid', body)

/** Returns the id of the new address. */
export const addAddress = (body: AddressSavePayload) => requestClient.write<string | number>('api/address/add', body)

export const updateAddress = (body: AddressSavePayload) => requestClient.write('api/address/update', body)

export const deleteAddress = (address_id: string) => requestClient.write('api/address/delete', { address_id })

export const hasSavedAddress = (options?: CallOptions) => requestClient.post<boolean>('/api/index/getmyaddress', undefined, options)

/** Tells the store service the customer's current delivery address. */
export function reportAddress(body: { address_id: string } | { latitude: number, longitude: number, city: string, name: string }) {
  return requestClient.post('/api/index/setaddressredis', body, { showError: false })
}
