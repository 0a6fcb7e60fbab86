import type { BookOptions } from './use-book-options'
import type { AddressCity, AddressListRequest } from '@/api/address'
import { useQuery } from '@tanstack/vue-query'
import { computed, ref, watch } from 'vue'
import { getAllAddresses, getSplitAddresses } from '@/api'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { useStoreStore } from '@/store/modules/store'
import { useUserStore } from '@/store/modules/user'
import { isSameId } from '@/utils/numeric'
import { queryClient, tellOnce } from '@/utils/query-client'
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

  const all = useQuery({
    queryKey: computed(() => [ALL_ADDRESSES, request.value]),
    queryFn: context => getAllAddresses(request.value, tellOnce(context)),
    enabled: computed(() => user.isLogin && isLoaded.value && !isSplit.value),
  }, queryClient)
  const split = useQuery({
    queryKey: computed(() => [SPLIT_ADDRESSES, request.value]),
    queryFn: context => getSplitAddresses(request.value, tellOnce(context)),
    enabled: computed(() => user.isLogin && isLoaded.value && isSplit.value),
  }, queryClient)

  watch(all.data, (answer) => {
    if (answer?.address_list)
      address.setHasAddress(Boolean(answer.address_list.length || answer.address_filter.length))
  }, { immediate: true })

  const lists = computed(() => ({
    served: all.data.value?.address_list ?? [],
    unserved: all.data.value?.address_filter ?? [],
    instant: split.data.value?.instant_address_list ?? [],
    nationwide: split.data.value?.nationwide_address_list ?? [],
  }))
  const active = computed(() => isSplit.value ? split : all)
  const count = computed(() => Object.values(lists.value).reduce((sum, list) => sum + list.length, 0))
  const cities = computed(() => active.value.data.value?.city_list ?? [])

  const state = computed(() => {
    const { data, isError } = active.value
    if (data.value)
      return count.value ? 'rows' : 'empty'
    return isError.value ? 'error' : 'loading'
  })

  const selectedCity = ref<AddressCity | null>(null)
  watch(cities, (offered) => {
    if (active.value.data.value && !offered.some(({ city_id }) => isSameId(city_id, selectedCity.value?.city_id)))
      selectedCity.value = null
  })

  const isRefreshing = ref(false)
  const refetch = async () => void (user.isLogin && await active.value.refetch())

  async function refresh() {
    isRefreshing.value = true
    await refetch()
    isRefreshing.value = false
  }

  return { answer: all.data, lists, count, cities, state, selectedCity, isRefreshing, refresh, refetch }
}
