import type { AddressRecord } from '@/api/types'
import * as v from 'valibot'
import { openPage } from '@/utils/navigation'
import { isSet, toNumber } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'

const EDIT_PAGE = '/pages/subpackages/address-manage/detail/index'

const text = v.nullish(v.string(), '')
const id = v.nullish(v.union([v.string(), v.number()]), '')
const coordinate = v.optional(v.pipe(v.union([v.string(), v.number()]), v.transform(Number), v.finite()))

const editParamSchema = v.object({
  addressId: v.pipe(v.union([v.string(), v.number()]), v.transform(String), v.nonEmpty()),
  address: text,
  city: text,
  /** The consignee's. */
  name: text,
  district: text,
  houseNumber: text,
  mobile: text,
  tag: text,
  isDefault: v.optional(v.boolean(), false),
  provinceId: id,
  cityId: id,
  districtId: id,
  isPreSaleAddress: v.optional(v.boolean(), false),
  province: text,
  latitude: coordinate,
  longitude: coordinate,
})

/** What the edit form is opened with. */
export type AddressEditParam = v.InferOutput<typeof editParamSchema>

const PRE_SALE_TENANT = '105'

export const isPreSaleAddress = ({ tenant_id }: AddressRecord) => tenant_id === PRE_SALE_TENANT

/** Whether the address has a point on the map. */
export const isLocated = ({ latitude, longitude }: AddressRecord) => Boolean(toNumber(latitude) && toNumber(longitude))

export const addNewAddress = () => openPage(EDIT_PAGE)

export function editAddress(address: AddressRecord) {
  const param = {
    addressId: address.address_id,
    address: address.address,
    city: address.city,
    name: address.consignee,
    district: address.district,
    houseNumber: address.house_number,
    mobile: address.mobile,
    tag: address.tag,
    isDefault: isSet(address.is_default),
    provinceId: address.province_id,
    cityId: address.city_id,
    districtId: address.district_id,
    isPreSaleAddress: isPreSaleAddress(address),
    province: address.province,
    ...(isLocated(address) && { latitude: address.latitude, longitude: address.longitude }),
  }
  return openPage(pageUrl(EDIT_PAGE, { address: JSON.stringify(param) }))
}

/** A link from outside may hold anything; what is no address gives nothing. */
export function readEditParam(json = ''): AddressEditParam | undefined {
  try {
    return v.parse(editParamSchema, JSON.parse(json))
  }
  catch (error) {
    if (json)
      console.error(error)
  }
}
