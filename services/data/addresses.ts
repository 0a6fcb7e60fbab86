import { SERVED_CITIES } from './places'

export interface Address {
  address_id: string
  consignee: string
  mobile: string
  province: string
  city: string
  district: string
  province_id: string
  city_id: string
  district_id: string
  address: string
  house_number: string
  latitude: number
  longitude: number
  is_default: '0' | '1'
  tag: string
  label: string
  tenant_id: string
}

export type AddressRow = [city: string, district: number, address: string, house: string, latitude: number, longitude: number, tag: string]

export function addressOf([cityId, district, address, house, latitude, longitude, tag]: AddressRow, consignee: string, mobile: string, id: string, isDefault: boolean): Address {
  const city = SERVED_CITIES[cityId]
  return {
    address_id: id,
    consignee,
    mobile,
    province: city.province,
    city: city.name,
    district: city.districts[district].name,
    province_id: String(Math.floor(city.adcode / 10000) * 10000),
    city_id: cityId,
    district_id: String(city.adcode + district + 1),
    address,
    house_number: house,
    latitude,
    longitude,
    is_default: isDefault ? '1' : '0',
    tag,
    label: '',
    tenant_id: '',
  }
}
