import type { DeliveryTypeItem } from '@/constants/delivery'
import { storeToRefs } from 'pinia'
import { computed } from 'vue'
import { DeliveryType } from '@/constants/delivery'
import { refuseDuringAppend } from '@/hooks/order/use-append-guard'
import { useServiceCity } from '@/hooks/place/use-service-city'
import { useAddressStore } from '@/store/modules/address'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { useDeliveryStore } from '@/store/modules/delivery'
import { useStoreStore } from '@/store/modules/store'
import { navigate } from '@/store/navigate'
import { trackEvent } from '@/store/track-event'
import { pageUrl } from '@/utils/page-options'

export interface SwitchSettings {
  /** A tap on the store's name opens the list of stores. If set, the customer can change the store there. */
  needChangeStore?: boolean
  /** Offers only pickup, for pre-sale goods that can't be delivered. */
  onlySelfPickup?: boolean
  /** If false, nothing can be changed while goods are added to a paid order. Otherwise, the page asks first. */
  canChange?: boolean
  /** A tap on the store's name only emits `storeClick`, because the page has its own list of stores. */
  handleClickInParent?: boolean
}

export interface SwitchEmit {
  (event: 'deliveryTypeChange', mode: DeliveryType): void
  (event: 'storeClick'): void
}

const DELIVERY: DeliveryTypeItem = { delivery_type: DeliveryType.HUMMINGBIRD, name: '外送' }
const PICKUP: DeliveryTypeItem = { delivery_type: DeliveryType.SELF, name: '自提' }

/** Sums up a store's delivery types as delivery and pickup. A single local delivery type is shown as it is. */
export function getModeOptions(modes: DeliveryTypeItem[]): DeliveryTypeItem[] {
  const [only] = modes
  if (!only)
    return []
  if (modes.length === 1 && ![DeliveryType.SELF, DeliveryType.NATIONWIDE_DELIVERY].includes(only.delivery_type))
    return modes
  const delivered = modes.find(({ delivery_type }) => delivery_type !== DeliveryType.SELF)
  return [{ ...DELIVERY, ...delivered, name: DELIVERY.name }, PICKUP]
}

/** The current store and its ways of delivery, and what happens when the customer taps one of them. */
export function useDeliveryModes(settings: SwitchSettings, emit: SwitchEmit) {
  const stores = useStoreStore()
  const delivery = useDeliveryStore()
  const append = useAppendOrderStore()
  const { store } = storeToRefs(stores)
  const { deliveryType, deliveryTypeList } = storeToRefs(delivery)
  const { isServiceCity } = useServiceCity()

  const options = computed(() => settings.onlySelfPickup ? [PICKUP] : getModeOptions(deliveryTypeList.value))
  const isNationwide = computed(() => deliveryType.value === DeliveryType.NATIONWIDE_DELIVERY)
  /** False in nationwide mode if the chain has no stores in the customer's city: there is nothing to choose. */
  const isShown = computed(() => !isNationwide.value || isServiceCity.value)

  /** The last change that the customer has tried, to be repeated by `endAppendOrder`. */
  let attempt = () => {}

  function openStores() {
    if (settings.handleClickInParent)
      emit('storeClick')
    else
      navigate({ path: pageUrl('/pages/subpackages/change-store/index', { change: Boolean(settings.needChangeStore) }) })
    trackEvent('mp_zava_index_switch_store_clk', { module_name: '切换门店' })
  }

  async function changeMode(mode: DeliveryType) {
    delivery.userChange()
    const { isOtherService, isChangedByUser } = stores
    if ((isOtherService && !isChangedByUser) || isNationwide.value || !store.value?.isDeliverable)
      await useAddressStore().fetchNearestStore(mode)
    else
      delivery.setDeliveryType(mode)
    emit('deliveryTypeChange', mode)
  }

  /**
   * Runs `action`, unless goods are being added to a paid order, which the change would end. In that case, the page has
   * to ask the customer (`ask`) and then call `endAppendOrder`. If `canChange` is false, a toast refuses the change.
   */
  function tryTo(action: () => void, ask: () => void) {
    attempt = action
    if (append.appendOrderId && settings.canChange)
      ask()
    else if (!refuseDuringAppend())
      action()
  }

  return {
    store,
    deliveryType,
    isNationwide,
    isServiceCity,
    isShown,
    options,
    tapStore: () => tryTo(openStores, () => emit('storeClick')),
    tapMode: (mode: DeliveryType) => tryTo(() => void changeMode(mode), () => emit('deliveryTypeChange', mode)),
    endAppendOrder: () => attempt(),
  }
}
