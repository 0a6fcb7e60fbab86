import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import type { Numeric } from '@/utils/numeric'
import { nextTick, ref, shallowRef } from 'vue'
import { getCancelGoods } from '@/api/order'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { whileLoading } from '@/utils/loading'
import { oneAtATime } from '@/utils/one-at-a-time'
import { isUnpaid } from '@/utils/orders'
import { pageUrl } from '@/utils/page-options'

interface CancelledOrder {
  order_id: Numeric
  order_type?: Numeric
  add_order_id?: Numeric
  status: { code: Numeric }
}

/** Opens the page for cancelling an order. If it is paid, first warns of others that would be cancelled with it. */
export function useCancelRequest() {
  const mergedPop = ref<Pick<PopupHandle, 'open'>>()
  const mergedPictures = shallowRef<string[]>([])
  const target = shallowRef<CancelledOrder>()
  const runAlone = oneAtATime()
  const page = usePageMoves()

  function openCancelPage() {
    if (!target.value)
      return
    const { order_id, order_type } = target.value
    page.open(pageUrl('/pages/subpackages/order/order-cancel', { orderType: String(order_type ?? ''), orderId: String(order_id) }))
  }

  const requestCancel = (order: CancelledOrder) => runAlone('cancel', async () => {
    target.value = order
    const isWanted = stillWanted(getCustomer)
    const goods = await whileLoading(() => getCancelGoods({ order_id: order.add_order_id }))
    if (!isWanted())
      return
    if (!goods.length || isUnpaid(order))
      return openCancelPage()
    mergedPictures.value = goods.map(({ pic_url }) => pic_url)
    await nextTick()
    page.ifStillHere(() => mergedPop.value?.open())
  }).catch(error => console.error('取消订单失败:', error))

  return { mergedPop, mergedPictures, requestCancel, openCancelPage }
}
