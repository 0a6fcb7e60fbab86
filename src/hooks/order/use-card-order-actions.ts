import type { Question } from '@/components/base/ask-dialog'
import { cancelCardOrder, deleteCardOrder } from '@/api/gift-cards'
import { queueToast } from '@/constants/common'
import { OrderType } from '@/constants/order'
import { whileLoading } from '@/utils/loading'
import { openPage } from '@/utils/navigation'
import { oneAtATime } from '@/utils/one-at-a-time'
import { refreshOrderLists } from '@/utils/order-events'
import { pageUrl } from '@/utils/page-options'
import { useOrderInvoice } from './use-order-invoice'

interface Settings {
  /** Checks once more before an order is cancelled, because it may be paid by now. */
  canCancel?: () => Promise<boolean>
  onCanceled?: () => unknown
  onDeleted?: () => unknown
}

/** What a member can do with an order of gift cards, wherever it is shown. */
export function useCardOrderActions(ask: (question: Question) => void, { canCancel, onCanceled, onDeleted }: Settings = {}) {
  const { makeInvoice } = useOrderInvoice()
  const runAlone = oneAtATime()

  const cancelNow = (order_id: string) => runAlone(order_id, async () => {
    if (canCancel && !await canCancel())
      return
    await whileLoading(() => cancelCardOrder({ order_id }))
    queueToast('已取消订单')
    refreshOrderLists()
    onCanceled?.()
  }).catch(console.error)

  const removeNow = (order_id: string) => runAlone(order_id, async () => {
    await whileLoading(() => deleteCardOrder({ order_id }))
    refreshOrderLists()
    onDeleted?.()
  }).catch(console.error)

  return {
    pay: (orderId: string) => openPage(pageUrl('/pages/subpackages/order/checkout/index', { orderId, electronic_card: 1 })),
    cancel: (orderId: string) => ask({
      title: '取消订单',
      content: '确定要取消该订单吗？',
      cancelTxt: '暂不取消',
      confirmTxt: '确认取消',
      isMaskClick: true,
      onConfirm: () => void cancelNow(orderId),
    }),
    remove: (orderId: string) => ask({
      title: '删除订单',
      content: '确定要删除该订单吗？删除后不可恢复。',
      cancelTxt: '暂不删除',
      confirmTxt: '确认删除',
      isMaskClick: true,
      onConfirm: () => void removeNow(orderId),
    }),
    openInvoice: (order_id: string) => makeInvoice({ order_id, order_type: OrderType.ELECTRONIC_CARD }, OrderType.ELECTRONIC_CARD),
    openPack: () => openPage('/pages/subpackages/electronic-card/gift-card'),
  }
}
