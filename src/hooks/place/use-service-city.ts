import type { OpenCity } from '@/api/types'
import { useQuery } from '@tanstack/vue-query'
import { computed } from 'vue'
import { getOpenCities } from '@/api/store'
import { useAddressStore } from '@/store/modules/address'
import { isSameId } from '@/utils/numeric'
import { queryClient, tellOnce } from '@/utils/query-client'

/** The cities in which the chain sells, and whether the delivery address is in one of them. */
export function useServiceCity() {
  const address = useAddressStore()
  const { data, refetch } = useQuery({
    queryKey: ['/api/store/getopencity'],
    queryFn: context => getOpenCities(tellOnce(context)),
    staleTime: Infinity,
    gcTime: Infinity,
  }, queryClient)

  const isServiceCity = computed(() => {
    const { cityId, city } = address.deliveryAddress
    return Boolean(data.value?.length && checkServiceCity({ id: cityId, name: city }))
  })

  /** Compares the ids if there is one, otherwise the full names. */
  function checkServiceCity({ id, name }: Partial<Pick<OpenCity, 'id' | 'name'>>): boolean {
    if (!data.value) {
      refetch()
      return false
    }
    return data.value.some(city => id ? isSameId(city.id, id) : city.name === name)
  }

  return { data, isServiceCity, checkServiceCity }
}
