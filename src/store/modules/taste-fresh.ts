import type { TasteFreshTimes } from '@/api/taste-fresh'
import { debounce } from 'es-toolkit'
import { defineStore } from 'pinia'
import { shallowRef, watch } from 'vue'
import { getTasteFreshTimes } from '@/api/taste-fresh'
import { updateIsShow } from '@/api/user-centre'
import { DeliveryType, INSTANT_DELIVERY_TYPES } from '@/constants/delivery'
import { newestWanted } from '@/utils/late-answers'
import { isSet } from '@/utils/numeric'
import { getShoppingContext } from '../shopping-context'
import { useDeliveryStore } from './delivery'
import { useStoreStore } from './store'
import { useUserStore } from './user'

/** Sent when there are offers of which the app reminds the customer. */
export const TASTE_FRESH_EVENT = 'show_taste_fresh_popup'

/** The taste-fresh offers that the customer has not used yet at the current store. */
export const useTasteFreshStore = defineStore('tasteFresh', () => {
  const userStore = useUserStore()
  const storeStore = useStoreStore()
  const deliveryStore = useDeliveryStore()
  const tasteFresh = shallowRef<TasteFreshTimes | null>(null)

  const ask = newestWanted(getShoppingContext)

  async function refreshTasteFreshTimes() {
    const { storeId } = storeStore
    const { deliveryType } = deliveryStore
    if (!userStore.isLogin || !storeId || deliveryType === DeliveryType.NATIONWIDE_DELIVERY)
      return

    const isWanted = ask()
    try {
      const answer = await getTasteFreshTimes({ store_id: String(storeId), delivery_type: deliveryType })
      if (!isWanted())
        return
      if (!isSet(answer.times)) {
        tasteFresh.value = null
        uni.$off(TASTE_FRESH_EVENT)
        return
      }
      tasteFresh.value = answer
      uni.$emit(TASTE_FRESH_EVENT)
    }
    catch (error) {
      console.error('获取尝鲜次数失败:', error)
    }
  }

  const delayedFetchTasteFreshTimes = debounce(refreshTasteFreshTimes, 20000)

  async function closePopup() {
    if (!tasteFresh.value)
      return
    const { bill_id } = tasteFresh.value
    tasteFresh.value = null
    await updateIsShow({ type: 'taste_fresh_times', bill_id, is_checked: 1 }).catch(error => console.error('关闭尝鲜提醒失败:', error))
  }

  watch(
    () => [userStore.isLogin, storeStore.storeId, deliveryStore.deliveryType] as const,
    ([isLogin, storeId, deliveryType], [wasLogin, lastStoreId, lastDeliveryType]) => {
      delayedFetchTasteFreshTimes.cancel()
      if (!isLogin) {
        tasteFresh.value = null
        return
      }
      if (wasLogin && storeId === lastStoreId && !switchesPickup(deliveryType, lastDeliveryType))
        return
      if (tasteFresh.value)
        refreshTasteFreshTimes()
      else
        delayedFetchTasteFreshTimes()
    },
  )

  return { tasteFresh, refreshTasteFreshTimes, delayedFetchTasteFreshTimes, closePopup }
})

/** From pickup to instant delivery or back. */
function switchesPickup(mode: DeliveryType, last: DeliveryType) {
  const isBetween = (a: DeliveryType, b: DeliveryType) => a === DeliveryType.SELF && INSTANT_DELIVERY_TYPES.includes(b)
  return isBetween(mode, last) || isBetween(last, mode)
}
