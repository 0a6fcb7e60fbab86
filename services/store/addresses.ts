import type { CallContext, Calls } from '../core'
import type { Address } from '../data/members'
import { Refusal } from '../core'

export const addressCalls: Calls = {
  'api/address/all': getAddresses,
  'api/address/update': updateAddress,
}

/** The saved addresses: those that the store, or else any store, delivers to, and the rest. */
function getAddresses({ city, store_id }: { city?: string, store_id?: string }, { chain: { stores }, requireMember }: CallContext) {
  const { addresses } = requireMember()
  const store = store_id ? stores.byId(store_id) : undefined
  const shown = city ? addresses.filter(address => address.city === city) : addresses
  const isServed = (address: Address) => stores.deliversTo(address, store)
  return {
    address_list: shown.filter(isServed),
    address_filter: shown.filter(address => !isServed(address)),
    city_list: [...new Map(addresses.map(one => [one.city_id, { city_id: one.city_id, city: one.city }])).values()],
  }
}

type SavedFields = Partial<Pick<Address, 'address' | 'city_id' | 'consignee' | 'district_id' | 'house_number' | 'mobile' | 'province_id' | 'tag' | 'is_default'>>

interface AddressFields extends SavedFields {
  address_id: string
  cityname?: string
  latitude?: string
  longitude?: string
}

function updateAddress({ address_id, cityname, latitude, longitude, ...fields }: AddressFields, { requireMember }: CallContext) {
  const { addresses } = requireMember()
  const address = addresses.find(one => one.address_id === String(address_id))
  if (!address)
    throw new Refusal('地址不存在')
  if (fields.is_default === '1')
    addresses.forEach(one => one.is_default = '0')
  Object.assign(address, fields, cityname && { city: cityname }, latitude && longitude && { latitude: Number(latitude), longitude: Number(longitude) })
}
