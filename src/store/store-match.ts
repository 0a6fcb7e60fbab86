import type { Ref } from 'vue'
import type { Place } from './modules/location'
import type { StoreRecord } from '@/api/types'
import { effectScope, ref, watch } from 'vue'
import { getStoreInfo, searchStore } from '@/api/store'
import { queueToast } from '@/constants/common'
import { DeliveryType } from '@/constants/delivery'
import { newestWanted, stillWanted } from '@/utils/late-answers'
import { queryClient, tellOnce } from '@/utils/query-client'
import { useDeliveryStore } from './modules/delivery'
import { useLocationStore } from './modules/location'
import { useStoreStore } from './modules/store'
import { watchForOther, watchForPick } from './shopping-context'

const STORE_FRESHNESS = 60_000

/** The search for the store that delivers to an address; a part of the address store. */
export function useStoreMatch(address: Readonly<Ref<Place>>) {
  const storeLoading = ref(false)
  /** Whether the store has to offer a certain delivery type, or belong to a certain company. */
  const isParticular = ref(false)

  function getPlace() {
    const { latitude, longitude, city } = address.value
    return [latitude, longitude, city].join()
  }

  let hasPickedStore = watchForPick()

  /** From now on, a running search doesn't replace a store that the customer picks for the current address. */
  function awaitPick() {
    hasPickedStore = watchForPick()
  }

  const startStoreSearch = newestWanted()

  /** Makes the nearest store current, by default for the current delivery type. Does nothing if a search is running. */
  async function fetchNearestStore(mode?: DeliveryType, companyId = '') {
    if (storeLoading.value)
      return
    storeLoading.value = true
    isParticular.value = mode !== undefined || Boolean(companyId)
    awaitPick()
    const isSearching = startStoreSearch()
    await findStore(() => isSearching() && !hasPickedStore(), mode, companyId).catch(error => console.error('获取最近门店失败：', error))
    if (isSearching())
      storeLoading.value = false
  }

  /** Ends a search whose caller no longer needs a store: the answer is ignored. */
  function stopStoreSearch() {
    startStoreSearch()
    storeLoading.value = false
  }

  async function findStore(isWanted: () => boolean, mode: DeliveryType | undefined, companyId: string): Promise<void> {
    const isSamePlace = stillWanted(getPlace)
    const search = searchNearestStore(mode, companyId)
    await untilSearched(search)
    if (!isWanted())
      return
    if (!isSamePlace())
      return findStore(isWanted, mode, companyId)
    adoptStore(await search, mode)
  }

  /** Resolves when the search ends or is stopped, or the address changes, because the answer may take a minute. */
  function untilSearched(search: Promise<unknown>) {
    return new Promise<void>((resolve) => {
      // In a scope of its own, because otherwise the watcher would end with the page that began the search.
      const scope = effectScope(true)
      scope.run(() => watch([getPlace, storeLoading], () => resolve(), { flush: 'sync' }))
      search.catch(() => {}).finally(() => {
        scope.stop()
        resolve()
      })
    })
  }

  function searchNearestStore(mode: DeliveryType | undefined, companyId: string) {
    const { longitude, latitude, city } = address.value
    const delivery = useDeliveryStore()
    const request = {
      returntype: 'one',
      longitude: String(longitude),
      latitude: String(latitude),
      city: city || '',
      delivery_type: mode ?? delivery.deliveryType,
      company_id: companyId,
      is_change_delivery: delivery.userChanged,
    }
    return queryClient.fetchQuery({
      queryKey: ['/api/store/search', request],
      queryFn: () => searchStore<StoreRecord>(request),
      staleTime: STORE_FRESHNESS,
      meta: { sameForAll: true },
    })
  }

  /**
   * Returns pickup if the customer has chosen it although the store delivers too: it stays chosen at the next store.
   * Returns nothing for delivery, because `setDeliveryTypeList` chooses one of the delivery types of the next store.
   */
  function getChosenPickup(): DeliveryType | undefined {
    const { deliveryType, deliveryTypeList, userChanged } = useDeliveryStore()
    return userChanged && deliveryType === DeliveryType.SELF && deliveryTypeList.length > 1 ? deliveryType : undefined
  }

  function adoptStore(record: StoreRecord, mode = getChosenPickup()) {
    const { setDeliveryType } = useDeliveryStore()
    if (mode !== undefined)
      setDeliveryType(mode)
    useStoreStore().setCurrentStore(record)
    // Set again, because the old store may not have offered `mode`, or `setCurrentStore` may have changed the type.
    if (mode !== undefined)
      setDeliveryType(mode)
  }

  const chooseStore = newestWanted(getPlace)

  /** Makes the store that was chosen with the address current if it delivers there, or else the nearest one. */
  async function adoptChosenStore(storeId: string) {
    const { latitude, longitude } = address.value
    const position = useLocationStore().location
    const isWanted = chooseStore()
    // The store is still right after a logout, but another customer's login has to begin without one.
    const isForOther = watchForOther()
    try {
      const record = await queryClient.fetchQuery({
        queryKey: ['/api/store/getstoreinfo', { storeId, place: getPlace() }],
        queryFn: context => getStoreInfo({
          store_id: storeId,
          latitude: String(position?.latitude ?? ''),
          longitude: String(position?.longitude ?? ''),
          address_latitude: String(latitude),
          address_longitude: String(longitude),
        }, { showError: tellOnce(context).showError }),
        staleTime: STORE_FRESHNESS,
        meta: { sameForAll: true },
      })
      if (!isWanted() || isForOther() || hasPickedStore())
        return
      if (record.is_deliverable)
        return useStoreStore().setCurrentStore(record, true)
      queueToast('当前门店无法送达，自动匹配最佳门店')
      await fetchNearestStore()
    }
    catch (error) {
      console.error(error)
    }
  }

  return { storeLoading, isParticular, fetchNearestStore, stopStoreSearch, adoptChosenStore, awaitPick }
}
