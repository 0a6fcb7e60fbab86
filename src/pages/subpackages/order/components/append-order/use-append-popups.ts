import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import type { Numeric } from '@/utils/numeric'
import { ref } from 'vue'
import { startAppendOrder } from '@/api'
import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/use-page-moves'
import { useStoreInfo } from '@/hooks/use-store-info'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { useDeliveryStore } from '@/store/modules/delivery'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { toNumber } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { envelopeOf } from '@/utils/request/answer'
import { whenThere } from '@/utils/when-there'

interface AppendProps {
  popShow?: boolean
  orderId: Numeric
  hasGoods?: boolean
}

interface AppendEmit {
  (event: 'update:popShow', shows: boolean): void
  (event: 'append'): void
  (event: 'endAppend'): void
  (event: 'appendError'): void
}

/** The chosen delivery time is not that of the order. */
const APPEND_MISMATCH_ERRNO = 20260901
/** The window closes here a second before it does at the services. */
const WINDOW = 599

const now = () => Math.floor(Date.now() / 1000)

/** Starts and ends adding goods to an order that is paid already. */
export function useAppendPopups(props: AppendProps, emit: AppendEmit) {
  const store = useAppendOrderStore()
  const delivery = useDeliveryStore()
  const { storeId, deliveryType } = useStoreInfo()
  const page = usePageMoves()

  const confirmPopup = ref<PopupHandle>()
  const endPopup = ref<PopupHandle>()
  const mismatchPopup = ref<{ open: (text: string) => void }>()
  const delay = ref(0)

  function closeGuide() {
    uni.setStorageSync('hasShownAddOrderOperatePop', true)
    emit('update:popShow', false)
  }

  function closeAll() {
    confirmPopup.value?.close()
    if (props.popShow)
      closeGuide()
  }

  const runAlone = oneAtATime()

  const start = (isSync = false) => runAlone('append', async () => {
    if (store.appendOrderId) {
      queueToast('已处于追加订单状态，可直接添加商品~')
      return closeAll()
    }
    const orderId = String(props.orderId ?? '')
    const isWanted = stillWanted(getCustomer)
    try {
      await startAppendOrder({
        order_id: orderId,
        store_id: storeId.value,
        delivery_type: deliveryType.value,
        advance_time: isSync ? '' : delivery.scheduledDeliveryTime?.timeRange ?? '',
        is_sync: isSync,
      })
    }
    catch (error) {
      return isWanted() ? handleRefusal(error) : undefined
    }
    if (isWanted())
      await beginAdding(orderId)
  })

  async function beginAdding(orderId: string) {
    store.setAddOrderId(orderId)
    store.setEndAddOrderTimes(now() + WINDOW)
    // The append runs: what was added so far can also come a little later.
    await store.getAppendGoods().catch(console.error)
    closeAll()
    if (props.hasGoods)
      emit('append')
    else
      page.whenOnTop(() => uni.switchTab({ url: '/pages/products/index' }))
  }

  function handleRefusal(error: unknown) {
    const { errno, errmsg } = envelopeOf(error)
    if (toNumber(errno) === APPEND_MISMATCH_ERRNO)
      return void mismatchPopup.value?.open(errmsg || '当前选择的配送时间与上一单不一致')
    console.error(error)
    if (errmsg)
      queueToast(errmsg)
    closeAll()
    emit('appendError')
  }

  /** The server may know of an append that this phone does not: after a new login, or from another phone. */
  async function end() {
    const orderId = String(props.orderId ?? '')
    const heldId = store.appendOrderId
    if (orderId)
      store.setAddOrderId(orderId)
    try {
      await store.endAppendOrder()
      emit('endAppend')
    }
    catch (error) {
      console.error('结束追加失败:', error)
      if (store.appendOrderId === orderId)
        store.setAddOrderId(heldId)
    }
  }

  function openEndAppendPop() {
    const left = Math.max(toNumber(store.endAddOrderTimes) - now(), 0)
    delay.value = 10 - Math.floor(left % 3600 / 60)
    whenThere(endPopup, popup => popup.open())
  }

  return {
    confirmPopup,
    endPopup,
    mismatchPopup,
    delay,
    closeGuide,
    start,
    end,
    openAppendPop: () => whenThere(confirmPopup, popup => popup.open()),
    openEndAppendPop,
  }
}
