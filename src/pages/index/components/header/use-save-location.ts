import type { AddressRecord } from '@/api/types'
import { delay } from 'es-toolkit'
import { ref, watch } from 'vue'
import { getAllAddresses } from '@/api'
import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/use-page-moves'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { useUserStore } from '@/store/modules/user'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { pageUrl } from '@/utils/page-options'

interface SaveLocationEmit {
  (event: 'close'): void
  (event: 'login'): void
}

interface AddressBook {
  address_list?: AddressRecord[] | null
  address_filter?: AddressRecord[] | null
}

const MOST_ADDRESSES = 20
const READING_TIME = 3000

/** Puts the present place into the customer's address book, after the login of a guest. */
export function useSaveLocation(props: { visible?: boolean, isPageShow: boolean }, emit: SaveLocationEmit) {
  const user = useUserStore()
  const { open } = usePageMoves()
  const isAdding = ref(false)
  let isWaiting = false

  async function add() {
    if (!user.isLogin) {
      isWaiting = true
      return emit('login')
    }
    if (isAdding.value)
      return
    isAdding.value = true
    try {
      await openForm(stillWanted(getCustomer, () => props.visible))
    }
    catch (error) {
      console.error(error)
    }
    isAdding.value = false
  }

  async function openForm(isWanted: () => boolean) {
    const { address_list, address_filter } = await getAllAddresses<AddressBook>({
      city: useLocationStore().location?.city ?? '',
      store_id: '',
      selected_address_id: '',
    })
    const isFull = (address_list?.length ?? 0) + (address_filter?.length ?? 0) >= MOST_ADDRESSES
    if (isFull && isWanted()) {
      queueToast('最多只能添加20个收货地址')
      await delay(READING_TIME)
    }
    if (!isWanted())
      return
    const { latitude, longitude } = useAddressStore().deliveryAddress
    open(isFull
      ? pageUrl('/pages/subpackages/address-manage/index', { search: true })
      : pageUrl('/pages/subpackages/address-manage/detail/index', { latitude, longitude }))
    emit('close')
  }

  watch(() => props.visible, () => isWaiting = false)
  watch(() => user.isLogin && props.isPageShow, (isBack) => {
    if (!isBack || !isWaiting)
      return
    isWaiting = false
    add()
  })

  return { isAdding, add }
}
