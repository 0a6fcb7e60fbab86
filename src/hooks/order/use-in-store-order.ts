import { computed } from 'vue'
import { getInStoreOrder } from '@/api/order'
import { OrderType } from '@/constants/order'
import { toNumber } from '@/utils/numeric'
import { usePageOptions } from '@/utils/page-options'
import { useMemberPage } from '../member/use-member-page'
import { useAnswer } from '../page/use-answer'

/** Loads the purchase at a till for which the page was opened. `describeCall` returns the fields that identify it. */
export function useInStoreOrder(describeCall: (orderId: string, orderType: OrderType) => object) {
  const options = usePageOptions()
  useMemberPage()
  const orderId = computed(() => options.orderId ?? '')
  const orderType = computed<OrderType>(() => toNumber(options.orderType) || OrderType.OFFLINE)

  const { answer: order, state, reload } = useAnswer({
    queryKey: () => ['in-store-order', describeCall(orderId.value, orderType.value)],
    ask: call => getInStoreOrder(describeCall(orderId.value, orderType.value), call),
    forMembers: true,
    subject: () => orderId.value,
    reloadsOnShow: true,
  })

  return { orderId, orderType, order, state, reload }
}
