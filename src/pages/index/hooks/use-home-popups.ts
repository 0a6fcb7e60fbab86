import type { Ref } from 'vue'
import type { Advert, IndexData, NewUserInfo } from '@/api/home'
import type { useRedPacket } from '@/hooks/member/use-red-packet'
import { onShow } from '@dcloudio/uni-app'
import { delay } from 'es-toolkit'
import { storeToRefs } from 'pinia'
import { computed, ref, shallowRef, watch } from 'vue'
import { useStoreStore } from '@/store/modules/store'
import { useUserStore } from '@/store/modules/user'
import { useVersionUpdateStore } from '@/store/modules/version-update'
import { getCustomer } from '@/store/shopping-context'
import { newestWanted } from '@/utils/late-answers'
import { useBirthday } from './use-birthday'
import { usePopupQueue } from './use-popup-queue'

export enum IndexPopupType {
  UPDATE_VERSION = 'update-version',
  NO_LOCATION = 'no-location',
  BIRTHDAY = 'birthday',
  RED_PACKET = 'red-packet',
  AD = 'ad',
}

interface Options {
  isPageShown: Ref<boolean>
  /** Returns the current store's home data, or nothing until it has arrived. */
  getAnswer: () => IndexData | undefined
  redPacket: ReturnType<typeof useRedPacket>
  giftError: Ref<NewUserInfo['error']>
  /** Whether a guest has to be asked for a delivery address. */
  isPlaceAsked: Ref<boolean>
}

/** How long to wait before a red packet is requested, so that anything else can appear first, in ms. */
const RED_PACKET_DELAY = 500

/**
 * Shows the home page's popups one at a time. A red packet is requested when nothing more important waits. An advert
 * may only follow if there is no red packet.
 */
export function useHomePopups({ isPageShown, getAnswer, redPacket, giftError, isPlaceAsked }: Options) {
  const { scenceData, redPacketInfo, isChannelRedPacketFetched, fetchRedPacket, clearRedPacket } = redPacket
  const { shouldShowUpdatePop, isCancelUpdate } = storeToRefs(useVersionUpdateStore())
  const isUpdateDue = computed(() => shouldShowUpdatePop.value && !isCancelUpdate.value)
  const { greeting, isBirthdayOpen, closeBirthday } = useBirthday()
  const pendingAd = shallowRef<Advert>()
  /** Whether the home data may bring an advert, because there is no red packet. Stays set until that data arrives. */
  const mayAdvertise = ref(false)
  const popupsReady = ref(false)

  const startSchedule = newestWanted(getCustomer)
  async function schedulePopups() {
    const isNewest = startSchedule()
    popupsReady.value = mayAdvertise.value = false
    if (!isPageShown.value || isUpdateDue.value || giftError.value)
      return
    // Only a scene code's red packet comes before the birthday greeting and the advert.
    if ((isBirthdayOpen.value || pendingAd.value) && !scenceData.value?.channel_redpacket_id)
      return
    await delay(RED_PACKET_DELAY)
    if (!isNewest())
      return
    await fetchRedPacket('home')
    if (!isNewest())
      return
    popupsReady.value = true
    // Without a store, no red packet was requested, but there may be one. This function runs again with the store.
    mayAdvertise.value = Boolean(useStoreStore().storeId) && !redPacketInfo.value
  }

  watch(() => mayAdvertise.value ? getAnswer() : undefined, (home) => {
    if (!home)
      return
    mayAdvertise.value = false
    pendingAd.value = home.pop_ad?.pic_url ? home.pop_ad : undefined
  })

  onShow(() => popupsReady.value || schedulePopups())
  watch(() => useUserStore().isMember, isMember => isMember && schedulePopups())
  watch(() => useStoreStore().storeId, storeId => storeId && schedulePopups())
  watch(getCustomer, () => {
    pendingAd.value = undefined
    mayAdvertise.value = false
  }, { flush: 'sync' })

  const { UPDATE_VERSION, NO_LOCATION, RED_PACKET, BIRTHDAY, AD } = IndexPopupType
  const queue = usePopupQueue<IndexPopupType>(() => [
    { type: UPDATE_VERSION, priority: 500, enabled: isUpdateDue.value, onClose: schedulePopups },
    { type: NO_LOCATION, priority: 480, enabled: isPlaceAsked.value, onClose: () => isPlaceAsked.value = false },
    { type: RED_PACKET, priority: 450, enabled: Boolean(redPacketInfo.value?.channel_redpacket_id), onClose: clearRedPacket },
    { type: BIRTHDAY, priority: 300, enabled: isBirthdayOpen.value && getAnswer() !== undefined && isChannelRedPacketFetched.value && !giftError.value, onClose: closeBirthday },
    { type: RED_PACKET, priority: 200, enabled: redPacketInfo.value !== null && !redPacketInfo.value.channel_redpacket_id, onClose: clearRedPacket },
    { type: AD, priority: 100, enabled: Boolean(pendingAd.value?.pic_url), onClose: () => pendingAd.value = undefined },
  ])

  return { ...queue, pendingAd, greeting, isPopupOpen: computed(() => Boolean(queue.activePopupType.value || giftError.value)) }
}
