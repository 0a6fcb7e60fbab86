import type { AddressRecord } from '@/api/types'
import { computed } from 'vue'
import { getAllAddresses } from '@/api/address'
import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { getCustomer } from '@/store/shopping-context'
import { newestWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { pageUrl } from '@/utils/page-options'

interface AddressBook {
  address_list?: AddressRecord[] | null
  address_filter?: AddressRecord[] | null
}

interface Settings {
  /** Runs the action at once for a member, or after the login for a guest. */
  asMember: (action: () => unknown) => unknown
  /** Hides the tip that offers to save the location. */
  close: () => void
}

const MOST_ADDRESSES = 20
const READING_TIME = 3000

/**
 * Opens the form that saves the current location as an address, or the address book if that is full. A guest has to log
 * in first.
 */
export function useSaveLocation({ asMember, close }: Settings) {
  const { open } = usePageMoves()
  const runAlone = oneAtATime()
  const start = newestWanted(getCustomer)

  function saveLocation() {
    // Read before the login, which may change the address: the customer wants to save the place that they saw.
    const { latitude, longitude } = useAddressStore().deliveryAddress
    asMember(() => runAlone('save', () => openForm({ latitude, longitude })))
  }

  async function openForm(place: { latitude: number, longitude: number }) {
    const isWanted = start()
    try {
      const { address_list, address_filter } = await getAllAddresses<AddressBook>({
        city: useLocationStore().location?.city ?? '',
        store_id: '',
        selected_address_id: '',
      })
      if (!isWanted())
        return
      if ((address_list?.length ?? 0) + (address_filter?.length ?? 0) >= MOST_ADDRESSES) {
        queueToast('最多只能添加20个收货地址')
        open(pageUrl('/pages/subpackages/address-manage/index', { search: true }), { after: READING_TIME })
      }
      else {
        open(pageUrl('/pages/subpackages/address-manage/detail/index', place))
      }
      close()
    }
    catch (error) {
      console.error(error)
    }
  }

  /** Closes the tip. If the customer has just tapped to save the location, no form opens any more. */
  function refuse() {
    start()
    close()
  }

  return { isSaving: computed(() => runAlone.isBusy('save')), saveLocation, refuse }
}
