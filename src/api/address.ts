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

/** The saved addresses, by whether the store, or else any store, delivers there. */
export interface AddressListData {
  address_list: AddressRecord[]
  address_filter: AddressRecord[]
  city_list: AddressCity[]
}

/** The saved addresses, by whether only parcels get there. */
export interface AddressSplitData {
  instant_address_list: AddressRecord[]
  nationwide_address_list: AddressRecord[]
  city_list: AddressCity[]
}

/** For whom the addresses are listed; an empty text stands for nothing. */
export interface AddressListRequest {
  /** Where the customer is. */
  city: string
  store_id: string
  selected_address_id: string
}

const id = v.union([v.string(), v.number()])

/** What a saved address must be made of. */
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

/** Whether the service finds the address plausible; the screen tells when it can't say. */
export async function checkAddress(body: { latitude: number, longitude: number, address: string }) {
  return withNumbers(await requestClient.post<AddressCheck>('api/address/check', body, { showError: false }), 'status')
}

export const getAreaIds = (body: { city: string, district: string }) => requestClient.post<AreaIds>('api/address/getcityid', body)

/** Gives the new address's id. */
export const addAddress = (body: AddressSavePayload) => requestClient.write<string | number>('api/address/add', body)

export const updateAddress = (body: AddressSavePayload) => requestClient.write('api/address/update', body)

export const deleteAddress = (address_id: string) => requestClient.write('api/address/delete', { address_id })

export const hasSavedAddress = (options?: CallOptions) => requestClient.post<boolean>('/api/index/getmyaddress', undefined, options)

/** Tells the store service where the customer shops for now. */
export function reportAddress(body: { address_id: string } | { latitude: number, longitude: number, city: string, name: string }) {
  return requestClient.post('/api/index/setaddressredis', body, { showError: false })
}
