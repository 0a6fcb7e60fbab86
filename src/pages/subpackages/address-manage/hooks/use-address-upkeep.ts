import type { AddressRecord } from '@/api/types'
import { ref } from 'vue'
import { deleteAddress, updateAddress } from '@/api/address'
import { queueToast } from '@/constants/common'
import { isSet } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { reloadAddresses } from '../saved-addresses'

/** Changes of saved addresses that need no form. */
export function useAddressUpkeep() {
  const runAlone = oneAtATime()
  const deletingId = ref('')

  async function change(task: () => Promise<unknown>, done = '') {
    try {
      await task()
      queueToast(done)
      reloadAddresses()
    }
    catch (error) {
      console.error(error)
    }
  }

  const remove = () => runAlone(`remove ${deletingId.value}`, () => change(() => deleteAddress(deletingId.value), '删除成功'))

  const toggleDefault = (address: AddressRecord) => runAlone(address.address_id, () => change(() => updateAddress({
    address_id: address.address_id,
    address: address.address,
    city_id: address.city_id ?? '',
    consignee: address.consignee,
    district_id: address.district_id ?? '',
    house_number: address.house_number ?? '',
    latitude: String(address.latitude ?? ''),
    longitude: String(address.longitude ?? ''),
    mobile: address.mobile,
    province_id: address.province_id ?? '',
    tag: address.tag,
    is_default: isSet(address.is_default) ? '0' : '1',
  })))

  return { deletingId, remove, toggleDefault }
}
