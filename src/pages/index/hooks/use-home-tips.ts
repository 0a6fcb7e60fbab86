import type { Ref } from 'vue'
import type { useFirstHome } from './use-first-home'
import type { IndexData } from '@/api/home'
import { storeToRefs } from 'pinia'
import { computed, ref, watch } from 'vue'
import { DeliveryType } from '@/constants/delivery'
import { useClosingNotice } from '@/hooks/place/use-closing-notice'
import { useAddressStore } from '@/store/modules/address'
import { useDeliveryStore } from '@/store/modules/delivery'
import { useCouponStore } from '@/store/modules/expiring-coupon'
import { useStoreStore } from '@/store/modules/store'
import { getCustomer } from '@/store/shopping-context'
import { useAddressNearby } from './use-address-nearby'
import { usePopupQueue } from './use-popup-queue'

export enum IndexTipType {
  BUSINESS_CLOSE = 'business-close',
  NEARBY_ADDRESS = 'nearby-address',
  EXPIRING_COUPON = 'expiring-coupon',
  LAST_ORDER_ADDRESS = 'last-order-address',
  SAVE_LOCATION = 'save-location',
}

interface Options {
  isPageShown: Ref<boolean>
  isPopupOpen: Ref<boolean>
  /** Returns the current store's home data, or nothing until it has arrived. */
  getAnswer: () => IndexData | undefined
  firstHome: ReturnType<typeof useFirstHome>
}

/** Shows the tips at the top of the home page one at a time. */
export function useHomeTips({ isPageShown, isPopupOpen, getAnswer, firstHome }: Options) {
  const { asksToSaveAddress, lastOrderAddress, stopAsking } = firstHome
  const { deliveryAddress, isDefaultAddress, isUserOperated } = storeToRefs(useAddressStore())
  const { storeId } = storeToRefs(useStoreStore())
  const coupons = useCouponStore()
  const { closeNotice, closeNoticeImg } = useClosingNotice(isPageShown)
  const { addressNearby, dismissNearby } = useAddressNearby(() => isPageShown.value)

  const isPickup = computed(() => useDeliveryStore().deliveryType === DeliveryType.SELF)
  /** The closing notices that the customer has dismissed, for pickup and for delivery. */
  const dismissedNotice = ref({ pickup: '', delivery: '' })
  const family = computed(() => isPickup.value ? 'pickup' : 'delivery')
  watch(storeId, () => dismissedNotice.value = { pickup: '', delivery: '' })

  /**
   * Whether the customer has refused to save the location. The queue itself forgets that as soon as there is nothing to
   * save for a moment, as while other home data loads.
   */
  const isSavingRefused = ref(false)
  watch(getCustomer, () => isSavingRefused.value = false)

  const canSaveLocation = computed(() => {
    // The default address is built into the app: it is not where the customer is.
    if (isSavingRefused.value || isDefaultAddress.value || !getAnswer() || (lastOrderAddress.value && !isUserOperated.value))
      return false
    return (asksToSaveAddress.value && !lastOrderAddress.value) || !deliveryAddress.value.id
  })

  function refuseSaving() {
    isSavingRefused.value = true
    stopAsking()
  }

  const { BUSINESS_CLOSE, LAST_ORDER_ADDRESS, SAVE_LOCATION, NEARBY_ADDRESS, EXPIRING_COUPON } = IndexTipType
  const queue = usePopupQueue<IndexTipType>(() => [
    {
      type: BUSINESS_CLOSE,
      priority: 300,
      autoCloseMs: 5000,
      enabled: isPageShown.value && !isPopupOpen.value && closeNotice.value !== '' && closeNotice.value !== dismissedNotice.value[family.value],
      onClose: () => dismissedNotice.value[family.value] = closeNotice.value,
    },
    { type: LAST_ORDER_ADDRESS, priority: 220, enabled: asksToSaveAddress.value && lastOrderAddress.value !== undefined, onClose: stopAsking },
    { type: SAVE_LOCATION, priority: 210, enabled: canSaveLocation.value, onClose: refuseSaving },
    { type: NEARBY_ADDRESS, priority: 190, autoCloseMs: 5000, enabled: !isPopupOpen.value && addressNearby.value !== undefined, onClose: dismissNearby },
    { type: EXPIRING_COUPON, priority: 10, autoCloseMs: 10_000, enabled: coupons.coupon !== null, onClose: () => coupons.closePopup() },
  ])

  return { ...queue, addressNearby, closeNotice, closeNoticeImg }
}
