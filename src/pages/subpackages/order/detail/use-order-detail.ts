import type { OrderDetail, RiderInfo } from '@/api/order-records'
import { onHide, onShow } from '@dcloudio/uni-app'
import { computed, onUnmounted, ref, shallowRef, watch } from 'vue'
import { getDriverInfo, getOrderDetail } from '@/api/order'
import { queueToast } from '@/constants/common'
import { DeliveryType } from '@/constants/delivery'
import { OrderType } from '@/constants/order'
import { useMemberPage } from '@/hooks/member/use-member-page'
import { useAppEvent } from '@/hooks/page/use-app-event'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { usePayCountdowns } from '@/hooks/payment/use-pay-countdowns'
import { describeOrderCall } from '@/store/order-call'
import { getCustomer } from '@/store/shopping-context'
import { cancelUnpaidOrder } from '@/store/unpaid-order'
import { newestWanted } from '@/utils/late-answers'
import { isSet, toNumber } from '@/utils/numeric'
import { ORDER_PAID, refreshOrderLists } from '@/utils/order-events'
import { isUnpaid } from '@/utils/orders'
import { usePageOptions } from '@/utils/page-options'
import { OWN_RECORDS_RENEWAL } from '@/utils/query-client'
import { canCallRider, hasArrived, isWatched } from './on-its-way'
import { splitFees } from './split-fees'

const INTERVAL = 30_000
/** The time to read a toast before the page closes, in ms. The toast disappears together with the page. */
const READING_TIME = 1500
/** How long the services need after an append until the order is packed again, in ms. */
const PACKING_RESUMES = 500

interface LoadOptions {
  withRider?: boolean
  /** The customer didn't ask for this answer, so they are not told of a lost connection each time. */
  isQuiet?: boolean
}

/** Loads an order, and keeps it up to date while its page is shown. If a reload fails, the last answer stays. */
export function useOrderDetail() {
  const options = usePageOptions()
  const orderId = computed(() => options.orderId ?? '')
  const orderType = computed(() => toNumber(options.orderType) || OrderType.INSTANT_DELIVERY)
  const login = useMemberPage()
  const page = usePageMoves()

  const order = shallowRef<OrderDetail>()
  const rider = shallowRef<RiderInfo>()
  const showDeliverInfo = ref(false)
  /** Whether `order` was loaded since the page last opened or came back. An older one may have been paid meanwhile. */
  let isFresh = false

  const ask = newestWanted(getCustomer)
  let isShown = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let toldOfRider = false

  async function load({ withRider = true, isQuiet = false }: LoadOptions = {}) {
    clearTimeout(timer)
    if (!login.isMember.value)
      return
    const isWanted = ask()
    const call = isQuiet ? { tellNoAnswer: false } : undefined
    let hasFailed = false
    try {
      const answer = await getOrderDetail(describeOrderCall(orderId.value, orderType.value), call)
      if (!isWanted())
        return
      if (!answer) {
        if (!order.value)
          queueToast('没有找到该订单')
        throw new Error('no such order')
      }
      const hadRider = Boolean(rider.value)
      show(answer)
      const hasRiderLeft = hadRider && !rider.value
      if (withRider && showDeliverInfo.value && !hasRiderLeft)
        await checkRider(isWanted, call)
    }
    catch (error) {
      console.error('获取订单详情失败:', error)
      hasFailed = true
    }
    if (!isWanted() || !isShown)
      return
    if (!order.value)
      page.goBack({ after: READING_TIME })
    else if (hasFailed || isWatched(order.value))
      timer = setTimeout(() => load({ isQuiet: true }), INTERVAL)
  }

  function show(answer: OrderDetail) {
    const record = splitFees({ ...answer, type: answer.type || orderType.value }, orderType.value)
    showDeliverInfo.value = canCallRider(record)
    if (hasArrived(record))
      rider.value = undefined
    order.value = record
    isFresh = isShown
  }

  async function checkRider(isWanted: () => boolean, call?: { tellNoAnswer: boolean }) {
    if (order.value?.delivery_type === DeliveryType.SELF || orderType.value === OrderType.LEGACY_MINI_PROGRAM_PRE_SALE)
      return
    let answer: RiderInfo | undefined
    try {
      answer = await getDriverInfo({ order_id: orderId.value }, call)
    }
    catch (error) {
      return console.error('获取骑手信息失败:', error)
    }
    if (!isWanted())
      return
    const hasLeft = isSet(rider.value?.distance) && !isSet(answer?.distance)
    if (!answer && !toldOfRider) {
      toldOfRider = true
      queueToast('订单配送异常')
    }
    rider.value = hasLeft ? undefined : answer
    // The order has moved on. Loads its new state without the rider, otherwise this could repeat for ever.
    if (!answer || hasLeft)
      await load({ withRider: false })
  }

  function followEndedAppend() {
    setTimeout(() => {
      refreshOrderLists()
      load()
    }, PACKING_RESUMES)
  }

  onShow(() => {
    isShown = true
    load()
  })
  onHide(() => {
    isShown = isFresh = false
    clearTimeout(timer)
  })
  // When the login changes, the order disappears, because nobody else may see it.
  watch(() => login.isMember.value && getCustomer(), () => {
    order.value = rider.value = undefined
    if (isShown)
      load()
  })

  useAppEvent(ORDER_PAID, () => load())
  useAppEvent(OWN_RECORDS_RENEWAL, () => isShown && load({ isQuiet: true }))
  onUnmounted(() => {
    isShown = false
    clearTimeout(timer)
  })

  const countdowns = usePayCountdowns({
    getOrders: () => order.value && isUnpaid(order.value) && isSet(order.value.created_time)
      ? [{ order_id: order.value.order_id, order_type: order.value.order_type ?? orderType.value, created: toNumber(order.value.created_time) }]
      : [],
    async cancel({ order_id, order_type }) {
      if (!isFresh)
        return
      const isCanceled = await cancelUnpaidOrder(order_id, order_type, { showError: true })
      // Also after a failed cancel, which may have been refused because the order is paid.
      if (isCanceled !== undefined) {
        load()
        refreshOrderLists()
      }
      return isCanceled
    },
  })
  const timeLeft = computed(() => countdowns.value[String(order.value?.order_id)] ?? '')

  return { ...login, order, rider, orderType, showDeliverInfo, timeLeft, load, followEndedAppend }
}
