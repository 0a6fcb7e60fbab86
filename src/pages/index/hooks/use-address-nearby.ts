import { useQuery } from '@tanstack/vue-query'
import { storeToRefs } from 'pinia'
import { computed, ref } from 'vue'
import { getAddressNearby } from '@/api/home'
import { DeliveryType } from '@/constants/delivery'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'
import { queryClient } from '@/utils/query-client'

const PATH = '/api/index/getpositionbyaddress'

/** For a customer who gets parcels: finds a saved address near the phone, to which a store may deliver sooner. */
export function useAddressNearby(isPageShown: () => boolean) {
  const { location, deliveryType } = useStoreInfo()
  const { isLogin } = storeToRefs(useUserStore())
  const isDismissed = ref(false)
  const isByParcel = computed(() => deliveryType.value === DeliveryType.NATIONWIDE_DELIVERY)

  const { data } = useQuery(computed(() => ({
    queryKey: [PATH, location.value],
    queryFn: async () => {
      const { city = '', latitude = 0, longitude = 0 } = location.value ?? {}
      return await getAddressNearby({ city, latitude, longitude }) ?? {}
    },
    enabled: isPageShown() && !isDismissed.value && isByParcel.value && isLogin.value && location.value !== null,
    staleTime: Infinity,
    refetchOnWindowFocus: false,
  })), queryClient)

  function dismissNearby() {
    if (!isByParcel.value)
      return
    isDismissed.value = true
    queryClient.removeQueries({ queryKey: [PATH] })
  }

  return {
    addressNearby: computed(() => isByParcel.value && !isDismissed.value && data.value?.address_id ? data.value : undefined),
    dismissNearby,
  }
}
