import type { CancelReason } from './reasons'
import type { OrderDetail } from '@/api/order-records'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { cancelOrder, getOrderDetail } from '@/api'
import { usePageMoves } from '@/hooks/use-page-moves'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { useTasteFreshStore } from '@/store/modules/taste-fresh'
import { describeOrderCall } from '@/store/order-call'
import { closePages } from '@/utils/navigation'
import { toNumber } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { refreshHomeOrders, refreshOrderLists } from '@/utils/order-events'
import { pageUrl, usePageOptions } from '@/utils/page-options'
import { isUnpaid, leaveCancelled } from './cancelled-order'

/** Gives an order up, and leads back to where the customer came from. */
export function useCancelOrder() {
  const options = usePageOptions()
  const page = usePageMoves()
  const order = shallowRef<OrderDetail>()
  const reason = shallowRef<CancelReason>()
  const memo = ref('')
  const orderType = computed(() => toNumber(options.orderType))

  onLoad(async () => {
    try {
      order.value = await getOrderDetail(describeOrderCall(options.orderId ?? '', orderType.value))
    }
    catch (error) {
      console.error(error)
    }
  })

  function leave() {
    const below = getCurrentPages().map(({ route }) => route ?? '').reverse().slice(1)
    const way = leaveCancelled(order.value, below)
    if ('tab' in way)
      page.replaceBy(pageUrl('/pages/subpackages/order/order-list', { orderType: way.tab }))
    else
      page.whenOnTop(() => closePages(way.back))
  }

  /** The services end the append with its order; here it is over whatever they answer. */
  function endAppend(orderId: string) {
    const append = useAppendOrderStore()
    if (append.appendOrderId !== orderId)
      return
    append.endAppendOrder({ showError: false }).catch(append.reset)
  }

  const runAlone = oneAtATime()

  const submit = () => runAlone('cancel', async () => {
    const orderId = options.orderId ?? ''
    const afterPendingCancel = isUnpaid(order.value)
    try {
      await cancelOrder({ order_id: orderId, order_type: orderType.value, cancel_reason_id: reason.value?.id, cancel_memo: memo.value })
    }
    catch (error) {
      return console.error('取消订单失败:', error)
    }
    endAppend(orderId)
    refreshOrderLists({ afterPendingCancel })
    leave()
    refreshHomeOrders()
    useTasteFreshStore().refreshTasteFreshTimes()
  })

  return { order, orderType, reason, memo, submit }
}
