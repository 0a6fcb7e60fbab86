import type { QueryFunctionContext } from '@tanstack/vue-query'
import type { MaybeRef, Ref } from 'vue'
import type { StoreRecord } from '@/api/types'
import type { StoreSortType } from '@/constants/store'
import { useQuery } from '@tanstack/vue-query'
import { isEqual } from 'es-toolkit'
import { computed, unref } from 'vue'
import { getSuitableStores, searchStore } from '@/api/store'
import { queryClient, tellOnce } from '@/utils/query-client'
import { useStoreInfo } from './use-store-info'

interface StoreSearch {
  keyword: Ref<string>
  sortBy: MaybeRef<StoreSortType>
  /** If set, only stores in which this pack of coupons can be used are found. */
  couponPackId?: Ref<string>
  couponPackStoreId?: Ref<string>
}

/** A request with its own values, so that a retry doesn't use what the customer has typed since. */
interface Question {
  queryKey: unknown[]
  queryFn: (context: QueryFunctionContext) => Promise<StoreRecord[]>
}

/** The stores around the delivery address. */
export function useStoreSearch({ keyword, sortBy, couponPackId, couponPackStoreId }: StoreSearch) {
  const { deliveryAddress, deliveryType, storeId } = useStoreInfo()

  const question = computed((): Question => {
    const { latitude, longitude, city } = deliveryAddress.value
    const address = { latitude, longitude, city }
    const about = { latitude: String(latitude), longitude: String(longitude), keyword: keyword.value }

    const packId = couponPackId?.value
    if (packId) {
      const currentStoreId = couponPackStoreId?.value || storeId.value
      return {
        queryKey: ['/api/specialcouponpackage/suitablestore', address, { currentStoreId, couponPackId: packId, keyword: keyword.value }],
        queryFn: context =>
          getSuitableStores({ ...about, store_id: currentStoreId, special_coupon_package_id: packId }, tellOnce(context)),
      }
    }
    const body = { ...about, city, sort_type: unref(sortBy), delivery_type: deliveryType.value }
    return {
      queryKey: ['/api/store/search', address, { sortBy: body.sort_type, keyword: keyword.value, deliveryType: deliveryType.value }],
      queryFn: () => searchStore<StoreRecord[]>(body),
    }
  })

  const { data, isPending, isError, refetch } = useQuery(computed(() => ({
    ...question.value,
    // Keeps the previous stores until the new ones are there, but not after a change of address: they may not deliver.
    placeholderData: (shown?: StoreRecord[], former?: { queryKey: readonly unknown[] }) =>
      isEqual(former?.queryKey.slice(0, 2), question.value.queryKey.slice(0, 2)) ? shown : undefined,
    meta: { sameForAll: true },
    shallow: true,
  })), queryClient)

  return {
    // The services send "none" in many forms.
    data: computed(() => Array.isArray(data.value) ? data.value : undefined),
    isPending,
    isError,
    refetch: () => refetch(),
  }
}
