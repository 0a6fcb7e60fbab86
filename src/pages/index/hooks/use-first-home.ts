import type { IndexData } from '@/api/home'
import type { AddressRecord } from '@/api/types'
import { storeToRefs } from 'pinia'
import { ref, shallowRef, watch } from 'vue'
import { useAddressStore } from '@/store/modules/address'
import { useStoreStore } from '@/store/modules/store'
import { getCustomer } from '@/store/shopping-context'

/** Keeps what the service said about the customer's addresses in the answer that found their store. */
export function useFirstHome() {
  const { isUserOperated } = storeToRefs(useAddressStore())
  const asksToSaveAddress = ref(false)
  const lastOrderAddress = shallowRef<AddressRecord>()

  function followFirstHome({ store, last_order_address }: IndexData) {
    lastOrderAddress.value = last_order_address?.address_id ? last_order_address : undefined
    asksToSaveAddress.value = Boolean(store?.is_add_address)
  }

  const stopAsking = () => asksToSaveAddress.value = false
  watch(getCustomer, () => {
    stopAsking()
    lastOrderAddress.value = undefined
  })
  watch(() => isUserOperated.value && useStoreStore().storeId, hasChosen => hasChosen && stopAsking())

  return { asksToSaveAddress, lastOrderAddress, followFirstHome, stopAsking }
}
