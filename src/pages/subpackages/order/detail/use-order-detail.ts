import type { OrderDetail, RiderInfo } from '@/api/order-records'
import type { PaidOrder } from '@/utils/order-events'
import { onHide, onShow } from '@dcloudio/uni-app'
import { computed, onMounted, onUnmounted, ref, shallowRef } from 'vue'
import { getDriverInfo, getOrderDetail } from '@/api'
import { queueToast } from '@/constants/common'
import { DeliveryType } from '@/constants/delivery'
import { BookDeliveryType } from '@/constants/goods'
import { OrderKind, OrderStatus, OrderType } from '@/constants/order'
import { usePageMoves } from '@/hooks/use-page-moves'
import { describeOrderCall } from '@/store/order-call'
import { getCustomer } from '@/store/shopping-context'
import { cancelUnpaidOrder } from '@/store/unpaid-order'
import { newestWanted } from '@/utils/late-answers'
import { isSet, toNumber } from '@/utils/numeric'
import { ORDER_PAID, refreshOrderLists } from '@/utils/order-events'
import { usePageOptions } from '@/utils/page-options'
import { usePayCountdowns } from '../use-pay-countdowns'
import { splitFees } from './split-fees'

const INTERVAL = 30_000
/** The rider can be called for an hour after the delivery. */
const RIDER_REACHABLE = 3600

const isOnItsWay = (code: number) => code >= 40 && code <= 60

/** Nobody can watch these on their way. */
function isSentByPost({ type, delivery_type, book_delivery_type }: OrderDetail) {
  return toNumber(type) === OrderKind.NATIONWIDE_DELIVERY
    || [DeliveryType.NATIONWIDE_DELIVERY, DeliveryType.PRE_SALE_EXPRESS, DeliveryType.PRE_SALE_CITY].includes(toNumber(delivery_type))
    || [BookDeliveryType.EXPRESS_DELIVERY, BookDeliveryType.LOCAL_DELIVERY].includes(toNumber(book_delivery_type))
}

function canCallRider({ status, deliver_info }: OrderDetail) {
  const code = toNumber(status.code)
  const justArrived = code === 70 && isSet(status.time) && Date.now() / 1000 - toNumber(status.time) <= RIDER_REACHABLE
  return Boolean(deliver_info?.deliver_mobile) && (isOnItsWay(code) || justArrived)
}

/** One order, followed while its page is shown. What was loaded stays when the network goes. */
export function useOrderDetail() {
  const options = usePageOptions()
  const orderId = computed(() => options.orderId ?? '')
  const orderType = computed(() => toNumber(options.orderType) || OrderType.INSTANT_DELIVERY)
  const page = usePageMoves()

  const order = shallowRef<OrderDetail>()
  const rider = shallowRef<RiderInfo>()
  const showDeliverInfo = ref(false)
  /** The record is of this visit: while the cashier lay above, the order may have been paid. */
  const isFresh = ref(false)

  const ask = newestWanted(getCustomer)
  let isShown = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let toldOfRider = false

  async function load({ withRider = true } = {}) {
    clearTimeout(timer)
    const isWanted = ask()
    try {
      const answer = await getOrderDetail(describeOrderCall(orderId.value, orderType.value))
      if (!isWanted())
        return
      show(answer)
      if (withRider && showDeliverInfo.value)
        await checkRider(isWanted)
    }
    catch (error) {
      console.error('获取订单详情失败:', error)
      if (isWanted() && !order.value)
        return page.goBack()
    }
    if (isWanted())
      planNext()
  }

  function show(answer: OrderDetail) {
    order.value = splitFees({ ...answer, type: answer.type || orderType.value }, orderType.value)
    showDeliverInfo.value = canCallRider(order.value)
    isFresh.value = isShown
    if (toNumber(answer.status.code) >= 70)
      rider.value = undefined
  }

  async function checkRider(isWanted: () => boolean) {
    if (!order.value || toNumber(order.value.delivery_type) === DeliveryType.SELF || orderType.value === OrderType.LEGACY_MINI_PROGRAM_PRE_SALE)
      return
    let answer: RiderInfo | null
    try {
      answer = await getDriverInfo({ order_id: orderId.value })
    }
    catch (error) {
      return console.error('获取骑手信息失败:', error)
    }
    if (!isWanted())
      return
    const isLost = !answer || !Object.keys(answer).length
    const hasLeft = isSet(rider.value?.distance) && !isSet(answer?.distance)
    if (isLost && !toldOfRider) {
      toldOfRider = true
      queueToast('订单配送异常')
    }
    rider.value = isLost || hasLeft ? undefined : answer ?? undefined
    // The order has moved on; its next state asks for no rider, or this would never end.
    if (isLost || hasLeft)
      await load({ withRider: false })
  }

  function planNext() {
    clearTimeout(timer)
    if (isShown && order.value && !isSentByPost(order.value) && isOnItsWay(toNumber(order.value.status.code)))
      timer = setTimeout(load, INTERVAL)
  }

  onShow(() => {
    isShown = true
    load()
  })
  onHide(() => {
    isShown = isFresh.value = false
    clearTimeout(timer)
  })

  const reload = (_: PaidOrder) => void load()
  onMounted(() => uni.$on(ORDER_PAID, reload))
  onUnmounted(() => {
    uni.$off(ORDER_PAID, reload)
    isShown = false
    clearTimeout(timer)
  })

  const countdowns = usePayCountdowns({
    getOrders: () => isFresh.value && order.value && String(order.value.status.code) === OrderStatus.PENDING_PAYMENT
      ? [{ order_id: order.value.order_id, order_type: order.value.order_type ?? orderType.value, created: toNumber(order.value.created_time) }]
      : [],
    async cancel({ order_id, order_type }) {
      const isCanceled = await cancelUnpaidOrder(order_id, order_type)
      // A refused cancel has its reason too: the order may be paid.
      if (isCanceled !== undefined) {
        load()
        refreshOrderLists()
      }
      return isCanceled
    },
  })

  return { order, rider, orderType, showDeliverInfo, load, timeLeft: computed(() => countdowns.value[String(order.value?.order_id)] ?? '') }
}
