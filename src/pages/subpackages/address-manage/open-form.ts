import type { AddressRecord } from '@/api/types'
import { openPage } from '@/utils/navigation'
import { isSet } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'
import { isLocated, isPreSaleAddress } from './address-record'

const FORM_PAGE = '/pages/subpackages/address-manage/detail/index'

export const addNewAddress = () => openPage(FORM_PAGE)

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
  return openPage(pageUrl(FORM_PAGE, { address: JSON.stringify(param) }))
}
