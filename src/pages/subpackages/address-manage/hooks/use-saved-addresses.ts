import type { BookOptions } from './use-book-options'
import type { AddressCity, AddressListRequest } from '@/api/address'
import { computed, ref, watch } from 'vue'
import { getAllAddresses, getSplitAddresses } from '@/api/address'
import { useAnswer } from '@/hooks/page/use-answer'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { useStoreStore } from '@/store/modules/store'
import { useUserStore } from '@/store/modules/user'
import { isSameId } from '@/utils/numeric'
import { ALL_ADDRESSES, SPLIT_ADDRESSES } from '../saved-addresses'

/** The customer's addresses as the book shows them. While `isFrozen` they stay, whatever becomes current. */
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

  const all = useAnswer({
    queryKey: () => [ALL_ADDRESSES, request.value],
    ask: call => getAllAddresses(request.value, call),
    enabled: () => user.isMember && isLoaded.value && !isSplit.value,
  })
  const split = useAnswer({
    queryKey: () => [SPLIT_ADDRESSES, request.value],
    ask: call => getSplitAddresses(request.value, call),
    enabled: () => user.isMember && isLoaded.value && isSplit.value,
  })

  watch(all.answer, (answer) => {
    if (answer?.address_list)
      address.setHasAddress(Boolean(answer.address_list.length || answer.address_filter.length))
  }, { immediate: true })

  const lists = computed(() => ({
    served: all.answer.value?.address_list ?? [],
    unserved: all.answer.value?.address_filter ?? [],
    instant: split.answer.value?.instant_address_list ?? [],
    nationwide: split.answer.value?.nationwide_address_list ?? [],
  }))
  const active = computed(() => isSplit.value ? split : all)
  const count = computed(() => Object.values(lists.value).reduce((sum, list) => sum + list.length, 0))
  const cities = computed(() => active.value.answer.value?.city_list ?? [])
  const state = computed(() => {
    const phase = active.value.state.value
    return phase === 'there' && !count.value ? 'empty' : phase
  })

  const selectedCity = ref<AddressCity | null>(null)
  watch(cities, (offered) => {
    if (active.value.answer.value && !offered.some(({ city_id }) => isSameId(city_id, selectedCity.value?.city_id)))
      selectedCity.value = null
  })

  const reload = () => active.value.reload()
  const isRefreshing = ref(false)

  async function refresh() {
    isRefreshing.value = true
    await reload()
    isRefreshing.value = false
  }

  return { answer: all.answer, lists, count, cities, state, selectedCity, isRefreshing, refresh, reload }
}
