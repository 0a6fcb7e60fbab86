/*
 * Lists, checks, adds, changes and deletes a member's saved addresses. The calls that touch them
 * take the member from `requireMember`, which throws without one, and work directly on that
 * member's `addresses`. Adding and updating both build their values with `pickFields`, and both
 * clear the existing defaults before a new one takes effect.
 */
import type { CallContext, Calls } from '../core'
import type { Address } from '../data/addresses'
import { Refusal } from '../core'
import { findIds, findNames } from '../data/places'

export const addressCalls: Calls = {
  'api/address/all': getAddresses,
  'api/address/splitall': splitAddresses,
  'api/address/check': checkAddress,
  'api/address/getcityid': getCityId,
  'api/address/add': addAddress,
  'api/address/update': updateAddress,
  'api/address/delete': deleteAddress,
}

/**
 * The refusal in `addAddress` spells this number out, so the two must change together.
 */
const MOST_ADDRESSES = 20

/** The saved addresses, divided by whether the store delivers there, or any store if the call names none. */
function getAddresses({ store_id }: { store_id?: string }, { chain: { stores }, requireMember }: CallContext) {
  const { addresses } = requireMember()
  const store = store_id ? stores.byId(store_id) : undefined
  const isServed = (address: Address) => stores.deliversTo(address, store)
  return {
    address_list: addresses.filter(isServed),
    address_filter: addresses.filter(address => !isServed(address)),
    city_list: citiesOf(addresses),
  }
}

/** The saved addresses, divided by whether a store's rider can reach them or only parcels can. */
function splitAddresses(_: object, { chain: { stores }, requireMember }: CallContext) {
  const { addresses } = requireMember()
  return {
    instant_address_list: addresses.filter(address => stores.deliversTo(address)),
    nationwide_address_list: addresses.filter(address => !stores.deliversTo(address)),
    city_list: citiesOf(addresses),
  }
}

/**
 * Keeps one entry for each `city_id`, in the order of first appearance: addresses in cities 1, 2
 * and 1 give 1 and 2.
 */
function citiesOf(addresses: Address[]) {
  return [...new Map(addresses.map(({ city_id, city }) => [city_id, { city_id, city }])).values()]
}

/** Answers status 2 if the house number, which follows city and place in `address`, has no digit; otherwise 1. */
function checkAddress({ address }: { address: string }) {
  // Drops the first two words: "厦门市 会展中心 12号" leaves "12号", which has a digit and gives status 1.
  // With fewer than three words nothing is left, which gives 2.
  const [, , ...house] = address.split(' ')
  return /\d/.test(house.join()) ? { status: 1, msg: '' } : { status: 2, msg: '门牌号可能不完整，骑手会找不到您，请确认' }
}

function getCityId({ city, district }: { city: string, district: string }) {
  const ids = findIds(city, district)
  if (!ids)
    throw new Refusal('暂不支持该城市')
  return ids
}

interface AddressFields {
  address_id?: string
  address: string
  house_number: string
  consignee: string
  mobile: string
  city_id: string
  district_id: string
  province_id: string
  latitude?: string
  longitude?: string
  is_default?: '0' | '1'
  tag?: string | null
}

function addAddress(fields: AddressFields, { requireMember }: CallContext) {
  const { addresses, member_id } = requireMember()
  if (addresses.length >= MOST_ADDRESSES)
    throw new Refusal('最多只能添加20个收货地址')
  // One above the highest id in use, starting from the member's own range: member 7 gets 701 for a
  // first address, and 706 if 705 is the highest.
  const newest = Math.max(member_id * 100, ...addresses.map(({ address_id }) => Number(address_id)))
  // The defaults come first, so that `pickFields` overrides them. What it leaves out, such as a
  // missing position, keeps the value given here.
  const address: Address = {
    address_id: String(newest + 1),
    province: '',
    city: '',
    district: '',
    latitude: 0,
    longitude: 0,
    is_default: '0',
    label: '',
    tenant_id: '',
    ...pickFields(fields),
  }
  // The new address isn't in the list yet, so it keeps its "1" while the others lose theirs.
  if (address.is_default === '1')
    addresses.forEach(one => one.is_default = '0')
  addresses.push(address)
  return newest + 1
}

function updateAddress(fields: AddressFields, { requireMember }: CallContext) {
  const { addresses } = requireMember()
  // Saved ids are texts, but `addAddress` answers with a number, hence the conversion.
  const address = addresses.find(one => one.address_id === String(fields.address_id))
  if (!address)
    throw new Refusal('地址不存在')
  // Clears this address too, so it must run before the assignment below sets its "1" again.
  if (fields.is_default === '1')
    addresses.forEach(one => one.is_default = '0')
  // A position or `is_default` missing from the call keeps its saved value, but a missing tag
  // becomes empty.
  Object.assign(address, pickFields(fields))
}

/** The fields to save. The names of province, city and district come from the district's id. */
function pickFields({ address, house_number, consignee, mobile, city_id, district_id, province_id, latitude, longitude, is_default, tag }: AddressFields) {
  return {
    address,
    house_number,
    consignee,
    mobile,
    city_id,
    district_id,
    province_id,
    tag: tag ?? '',
    ...findNames(String(district_id)),
    ...(latitude && longitude && { latitude: Number(latitude), longitude: Number(longitude) }),
    ...(is_default && { is_default }),
  }
}

function deleteAddress({ address_id }: { address_id: string }, { requireMember }: CallContext) {
  const member = requireMember()
  // Replaces the list instead of changing it. An unknown id removes nothing and isn't refused.
  member.addresses = member.addresses.filter(one => one.address_id !== String(address_id))
}
