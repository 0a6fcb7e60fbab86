import type { CityListEntry } from './cities'
import { ref } from 'vue'
import { useLocationStore } from '@/store/modules/location'
import { queryClient } from '@/utils/query-client'
import { cityQuery } from '../geocode'

/** The city where the phone is, once that is known. */
export function useLocatedCity() {
  const locatedCity = ref<Omit<CityListEntry, 'pinyin'>>()

  async function locate() {
    try {
      const { ad_info } = await queryClient.fetchQuery(cityQuery(await useLocationStore().getLocation()))
      if (ad_info.city && ad_info.location)
        locatedCity.value = { id: ad_info.adcode, fullname: ad_info.city, location: ad_info.location }
    }
    catch (error) {
      console.error(error)
    }
  }

  locate()
  return locatedCity
}
