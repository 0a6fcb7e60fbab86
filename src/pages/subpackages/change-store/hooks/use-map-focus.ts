import type { StoreRecord } from '@/api/types'
import type { MapPoint } from '@/components/base/map-view/map'
import { isEqual } from 'es-toolkit'
import { storeToRefs } from 'pinia'
import { computed, shallowRef, watch } from 'vue'
import { readPoint } from '@/components/base/map-view/map'
import { useAddressStore } from '@/store/modules/address'
import { isSameId } from '@/utils/numeric'

interface Shown {
  /** Undefined until the stores have loaded. */
  stores?: StoreRecord[]
  selected?: StoreRecord
}

export const pointOf = ({ latitude, longitude }: Pick<StoreRecord, 'latitude' | 'longitude'>) => readPoint(latitude, longitude)

/**
 * Decides which part of a map of stores is in view: the stores near the delivery address, around the store or the
 * address that was chosen last.
 */
export function useMapFocus(shown: Readonly<Shown>) {
  const { deliveryAddress } = storeToRefs(useAddressStore())

  /** Returns no point if the stores have loaded and none is selected: `includePoints` alone decides what is in view. */
  function findStart() {
    if (shown.selected)
      return pointOf(shown.selected)
    return shown.stores ? undefined : pointOf(deliveryAddress.value)
  }
  const centre = shallowRef<MapPoint | undefined>(findStart())
  watch([deliveryAddress, () => shown.selected], ([address, selected], [formerAddress]) => {
    const point = pointOf(address !== formerAddress || !selected ? address : selected)
    if (point)
      centre.value = point
  })
  // New stores move the map. The selected store is centred again if it was in the middle and is among them.
  watch(() => shown.stores, (stores) => {
    const chosen = stores?.find(({ store_id }) => isSameId(store_id, shown.selected?.store_id))
    const point = chosen && pointOf(chosen)
    if (point && isEqual(point, centre.value))
      centre.value = point
  })

  /** The stores that deliver to the address. If there are none, all stores, or the address itself. */
  const includePoints = computed(() => {
    if (!shown.stores)
      return []
    const near = shown.stores.filter(store => store.is_deliverable)
    const places = [near, shown.stores, [deliveryAddress.value]].find(list => list.length) ?? []
    return places.flatMap(place => pointOf(place) ?? [])
  })

  return { centre, includePoints }
}
