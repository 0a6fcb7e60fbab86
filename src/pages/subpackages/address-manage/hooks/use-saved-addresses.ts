import type { BookOptions } from './use-book-options'
import type { AddressCity, AddressListData, AddressListRequest, AddressSplitData } from '@/api/address'
import { computed, ref, watch } from 'vue'
import { getAllAddresses, getSplitAddresses } from '@/api/address'
import { useAnswer } from '@/hooks/page/use-answer'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { useStoreStore } from '@/store/modules/store'
import { useUserStore } from '@/store/modules/user'
import { isSameId } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'
import { ALL_ADDRESSES, SPLIT_ADDRESSES } from '../saved-addresses'

/**
 * Loads the saved addresses for the address book. While `isFrozen` returns true, a new delivery address, store or
 * position of the phone does not load them again.
 */
export function useSavedAddresses({ isLoaded, isSplit, isSelecting, isFilteredByStore, storeId }: BookOptions, isFrozen: () => boolean) {
  const user = useUserStore()
  const place = useLocationStore()
  const stores = useStoreStore()
  const address = useAddressStore()

  const request = computed<AddressListRequest>(previous => previous && isFrozen()
    ? previous
    : {
        city: place.location?.city ?? '',
        store_id: storeId.value ?? (isFilteredByStore.value ? stores.storeId : ''),
        selected_address_id: (isSelecting.value && address.deliveryAddress.id) || '',
      })

  const { answer, state: phase, reload, renew } = useAnswer<Partial<AddressListData & AddressSplitData>>({
    queryKey: () => [isSplit.value ? SPLIT_ADDRESSES : ALL_ADDRESSES, request.value],
    ask: call => isSplit.value ? getSplitAddresses(request.value, call) : getAllAddresses(request.value, call),
    enabled: () => user.isMember && isLoaded.value,
  })

  const lists = computed(() => ({
    served: listOf(answer.value?.address_list),
    unserved: listOf(answer.value?.address_filter),
    instant: listOf(answer.value?.instant_address_list),
    nationwide: listOf(answer.value?.nationwide_address_list),
  }))
  const count = computed(() => Object.values(lists.value).reduce((sum, list) => sum + list.length, 0))
  const cities = computed(() => listOf(answer.value?.city_list))
  const state = computed(() => phase.value === 'there' && !count.value ? 'empty' : phase.value)

  watch(answer, (book) => {
    if (book?.address_list)
      address.setHasAddress(count.value > 0)
  }, { immediate: true })

  const selectedCity = ref<AddressCity | null>(null)
  watch(cities, (offered) => {
    if (answer.value && !offered.some(({ city_id }) => isSameId(city_id, selectedCity.value?.city_id)))
      selectedCity.value = null
  })

  const isRefreshing = ref(false)

  async function refresh() {
    isRefreshing.value = true
    await renew()
    isRefreshing.value = false
  }

  return { answer, lists, count, cities, state, selectedCity, isRefreshing, refresh, reload }
}
