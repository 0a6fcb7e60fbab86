import type { RefundReason } from './reasons'
import type { RefundAddBody } from '@/api/refund-records'
import { computed, ref, shallowRef } from 'vue'
import { getOrderDetail } from '@/api/order'
import { addRefund } from '@/api/refund'
import { queueToast } from '@/constants/common'
import { CartType } from '@/constants/goods'
import { OrderType } from '@/constants/order'
import { useMemberPage } from '@/hooks/member/use-member-page'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useSubmit } from '@/hooks/page/use-submit'
import { describeOrderCall } from '@/store/order-call'
import { isSet, toNumber } from '@/utils/numeric'
import { refreshOrderLists, refreshRefundLists } from '@/utils/order-events'
import { pageUrl, usePageOptions } from '@/utils/page-options'
import { estimateRefund, isAllChosen, leftOf } from './estimate'

interface RefundRequest {
  body: Omit<RefundAddBody, 'refund_attachment'>
  uploadProofs: () => Promise<string[] | undefined>
}

/** Holds what the customer wants to give back of an order, and sends the refund request. */
export function useRefundRequest() {
  const options = usePageOptions()
  const page = usePageMoves()
  useMemberPage()
  const { answer: order, state, reload } = useAnswer({
    queryKey: () => ['refundable-order', options.orderId, options.orderType],
    ask: call => getOrderDetail({ ...describeOrderCall(options.orderId ?? '', toNumber(options.orderType)), address_id: '', delivery_type: 0 }, call),
    forMembers: true,
    subject: () => options.orderId,
    reloadsOnReturn: false,
  })

  const lines = computed(() => order.value?.refund_list ?? [])
  /** How many pieces of each line the customer has chosen. */
  const counts = ref<number[]>([])
  const reason = shallowRef<RefundReason>()
  const desc = ref('')

  const isWhole = computed(() => isAllChosen(lines.value, counts.value))
  const estimate = computed(() => order.value && estimateRefund(order.value, counts.value))
  const goods = computed(() => lines.value
    .map(({ goods_id, bill_id, cart_type }, place) => ({
      bill_id: toNumber(cart_type) === CartType.POINT_REDEMPTION ? bill_id : '',
      goods_id,
      quantity: counts.value[place] ?? 0,
    }))
    .filter(({ quantity }) => quantity))
  /** The store still has to pay back a difference in price, and can't say yet what a part of the goods is worth. */
  const takesOnlyWhole = computed(() => String(order.value?.return_price_status) === '10')
  const isTooLittle = computed(() => takesOnlyWhole.value && !isWhole.value && order.value?.order_type !== OrderType.NATIONWIDE_DELIVERY)

  const choose = (count: (left: number, place: number) => number) =>
    void (counts.value = lines.value.map((line, place) => count(leftOf(line), place)))
  const chooseOne = (wanted: number, count: number) =>
    choose((_, place) => place === wanted ? count : counts.value[place] ?? 0)

  function add(place: number) {
    const count = counts.value[place] ?? 0
    if (count < leftOf(lines.value[place]))
      chooseOne(place, count + 1)
    else
      queueToast(lines.value[place].refund_msg || '已达最大可退货数量')
  }
  const reduce = (place: number) => chooseOne(place, Math.max((counts.value[place] ?? 0) - 1, 0))
  const toggleAll = () => choose(isWhole.value ? () => 0 : left => left)

  const { submit: send, isSending } = useSubmit(async ({ body, uploadProofs }: RefundRequest) => {
    // Uploaded first: if one of the photos or videos fails, the request is not sent.
    const refund_attachment = await uploadProofs()
    await addRefund({ ...body, refund_attachment })
  }, () => {
    page.replaceBy(pageUrl('/pages/subpackages/after-sales-service/detail', { orderId: options.orderId, orderType: options.orderType }))
    refreshOrderLists()
    refreshRefundLists()
  })

  async function submit(uploadProofs: RefundRequest['uploadProofs']) {
    if (!order.value || !reason.value)
      return
    const { order_id, order_type, store, is_refund } = order.value
    const body: RefundRequest['body'] = {
      order_id: order_id ?? '',
      store_id: store?.store_id ?? '',
      type: isWhole.value && !isSet(is_refund) ? 0 : 1,
      goods: goods.value,
      reason_id: reason.value.id,
      order_type: toNumber(order_type),
      refund_desc: desc.value,
    }
    await send({ body, uploadProofs })
  }

  return { order, state, reload, counts, reason, desc, isWhole, estimate, goods, takesOnlyWhole, isTooLittle, add, reduce, toggleAll, isSending, submit }
}
