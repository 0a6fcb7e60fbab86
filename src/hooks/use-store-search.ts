import type { MaybeRef, Ref } from 'vue'
import type { StoreRecord } from '@/api/types'
import type { StoreSortType } from '@/constants/store'
import { keepPreviousData, useQuery } from '@tanstack/vue-query'
import { computed, unref } from 'vue'
import { getSuitableStores, searchStore } from '@/api'
import { queryClient, tellOnce } from '@/utils/query-client'
import { useStoreInfo } from './use-store-info'

interface StoreSearch {
  keyword: Ref<string>
  sortBy: MaybeRef<StoreSortType>
  /** Set: the stores in which this pack of coupons can be used. */
  couponPackId?: Ref<string>
  couponPackStoreId?: Ref<string>
}

/** The stores around the delivery address. */
export function useStoreSearch({ keyword, sortBy, couponPackId, couponPackStoreId }: StoreSearch) {
  const { deliveryAddress, deliveryType, storeId } = useStoreInfo()
  const isForPack = computed(() => Boolean(couponPackId?.value))
  const address = computed(() => {
    const { latitude, longitude, city } = deliveryAddress.value
    return { latitude, longitude, city }
  })

  const stores = useQuery({
    queryKey: ['/api/store/search', { address, sortBy, keyword, deliveryType }],
    queryFn: () => searchStore<StoreRecord[]>({
      longitude: String(address.value.longitude),
      latitude: String(address.value.latitude),
      city: address.value.city,
      keyword: keyword.value,
      sort_type: unref(sortBy),
      delivery_type: deliveryType.value,
    }),
    enabled: () => !isForPack.value,
    placeholderData: keepPreviousData,
    meta: { sameForAll: true },
  }, queryClient)

  const currentStoreId = computed(() => couponPackStoreId?.value || storeId.value)
  const packStores = useQuery({
    queryKey: ['/api/specialcouponpackage/suitablestore', { currentStoreId, couponPackId, address, keyword }],
    queryFn: context => getSuitableStores({
      store_id: currentStoreId.value,
      special_coupon_package_id: couponPackId?.value ?? '',
      latitude: String(address.value.latitude),
      longitude: String(address.value.longitude),
      keyword: keyword.value,
    }, tellOnce(context)),
    enabled: isForPack,
    placeholderData: keepPreviousData,
    meta: { sameForAll: true },
  }, queryClient)

  const shown = computed(() => isForPack.value ? packStores : stores)
  /** Without a network the search waits for one; the customer should know, and not take the last answer for this one. */
  const isWaiting = computed(() => {
    const { isPaused, isPending, isPlaceholderData } = shown.value
    return isPaused.value && (isPending.value || isPlaceholderData.value)
  })
  return {
    data: computed(() => {
      const stores = shown.value.data.value
      // The services write "none" in many ways.
      return Array.isArray(stores) && !isWaiting.value ? stores : undefined
    }),
    isPending: computed(() => shown.value.isPending.value && !isWaiting.value),
    isError: computed(() => shown.value.isError.value || isWaiting.value),
    refetch: () => shown.value.refetch(),
  }
}
