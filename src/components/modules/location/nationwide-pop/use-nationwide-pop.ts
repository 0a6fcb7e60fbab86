import type { Numeric } from '@/utils/numeric'
import dayjs from 'dayjs'
import { storeToRefs } from 'pinia'
import { computed, ref } from 'vue'
import { updateIsShow } from '@/api/user-centre'
import { DeliveryType } from '@/constants/delivery'
import { useAddressStore } from '@/store/modules/address'
import { useDeliveryStore } from '@/store/modules/delivery'
import { useUserStore } from '@/store/modules/user'
import { queryClient } from '@/utils/query-client'
import { storage } from '@/utils/storage'
import { useAddressChoice } from './use-address-choice'

export interface NationwideHint {
  /** The services allow the hint. */
  showNationwidePop?: Numeric | boolean
  /** A list with a suffix of its own shows the hint even if it was already shown in another list that day. */
  storageKeySuffix?: string
}

interface Screen {
  show: () => void
  login: () => void
}

/** Reminds the customer once a day to check the address: parcels may have to go to another address than usual. */
export function useNationwidePop(settings: NationwideHint, screen: Screen) {
  const address = useAddressStore()
  const { deliveryAddress, hasAddress } = storeToRefs(address)
  const { isMember } = storeToRefs(useUserStore())
  const { deliveryType } = storeToRefs(useDeliveryStore())

  const isNationwide = computed(() => deliveryType.value === DeliveryType.NATIONWIDE_DELIVERY)
  const hasChosen = computed(() => Boolean(deliveryAddress.value.id))
  const isMuted = ref(false)
  const openAddressChoice = useAddressChoice()

  const addressLine = computed(() => {
    const { province, city, district, address } = deliveryAddress.value
    const hasProvince = province && city && !city.startsWith(province)
    return [hasProvince ? province : '', city, district, address].filter(Boolean).join(' ').trim()
  })

  const words = computed(() => {
    if (hasChosen.value)
      return { question: `确定送到【${addressLine.value}】吗？`, refuse: '暂不选择', choose: '选择其他地址' }
    if (hasAddress.value)
      return { question: '请先选择收货地址', refuse: '暂不选择', choose: '选择收货地址' }
    return { question: '请先添加收货地址', refuse: '暂不添加', choose: '新增收货地址' }
  })

  const key = () => `nationwide_hint_checked${settings.storageKeySuffix ?? ''}`

  async function open() {
    if (!settings.showNationwidePop)
      return
    const closedAt = await storage.get<number>(key())
    if (closedAt && dayjs(closedAt).isSame(dayjs(), 'day'))
      return
    screen.show()
    // The words depend on whether the member has saved addresses, which may not be known yet.
    address.updateHasAddress()
  }

  function remember() {
    storage.set(key(), Date.now())
    if (isMuted.value)
      mute().catch(console.error)
  }

  async function mute() {
    await updateIsShow({ type: 'nationwide_hint', is_checked: 1 })
    queryClient.setQueriesData<object>({ queryKey: ['/api/store/categorygoods'] }, answer => answer && { ...answer, is_show_nationwide_hint: false })
  }

  function choose() {
    remember()
    if (isMember.value)
      openAddressChoice()
    else
      screen.login()
  }

  return { isNationwide, isMember, isMuted, words, open, remember, choose }
}
