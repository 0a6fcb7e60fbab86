import type { AppendAnswer, AppendedGoods } from '@/api/order'
import type { CallOptions } from '@/utils/request/request'
import { defineStore } from 'pinia'
import { ref, shallowRef, watch } from 'vue'
import { endAppend, getAppendedGoods } from '@/api/order'
import { ScheduleTimeType } from '@/constants/delivery'
import { getToday } from '@/utils/booked-day'
import { formatMonthDay } from '@/utils/format'
import { newestWanted } from '@/utils/late-answers'
import { getCustomer } from '../shopping-context'
import { useCartStore } from './cart'
import { useDeliveryStore } from './delivery'
import { useStoreStore } from './store'
import { useUserStore } from './user'

/** The longest time for which the app offers to add goods, even if the service allows more, in seconds. */
const LONGEST_WINDOW = 600

/** An append: the customer adds goods to an order that is already paid. */
export const useAppendOrderStore = defineStore('append-order', () => {
  const userStore = useUserStore()
  const storeStore = useStoreStore()
  const cartStore = useCartStore()

  /** The order that goods are added to; empty: none. */
  const appendOrderId = ref('')
  /** Until when the customer can add goods, in Unix seconds. */
  const endAddOrderTimes = ref<number | ''>('')
  const addOrderData = shallowRef<AppendedGoods[]>([])
  const addOrderAdvanceTime = ref('')

  function setAddOrderId(orderId: string) {
    appendOrderId.value = orderId
  }

  function setEndAddOrderTimes(end: number | '') {
    endAddOrderTimes.value = end
  }

  const askForGoods = newestWanted(getCustomer, () => appendOrderId.value, () => storeStore.companyId)

  async function getAppendGoods() {
    const { companyId } = storeStore
    if (!userStore.isLogin || !appendOrderId.value || !companyId)
      return

    const isWanted = askForGoods()
    const answer = await getAppendedGoods(companyId)
    if (!isWanted())
      return
    if (answer.deadline)
      keepAppend(answer.deadline, answer)
    else
      followEnd()
  }

  /** Ends an append that the service reports as over. Hides errors, because the service may no longer know it. */
  function followEnd() {
    endAppendOrder({ showError: false }).catch(console.error)
    reset()
  }

  function keepAppend(deadline: number, { goods, advance_time }: AppendAnswer) {
    const now = Math.floor(Date.now() / 1000)
    endAddOrderTimes.value = Math.min(deadline, now + LONGEST_WINDOW)
    addOrderData.value = goods
    addOrderAdvanceTime.value = advance_time ?? ''
    useDeliveryStore().setDeliveryTime(advance_time
      ? { date: `今天${formatMonthDay(now)}`, timeRange: advance_time, canonicalDate: getToday() }
      : null, ScheduleTimeType.DELIVERY)
  }

  /** The running requests that end an append, by order id. */
  const endings = new Map<string, Promise<void>>()

  /**
   * Ends an append, by default the one on this phone. Rejects and changes nothing if the service doesn't end it.
   * `orderId` can be an order to which another phone adds goods, while this phone adds to a different one.
   */
  async function endAppendOrder({ orderId = appendOrderId.value, ...options }: CallOptions & { orderId?: string } = {}) {
    if (!orderId)
      return
    const ending = endings.get(orderId) ?? postEnd(orderId, options).finally(() => endings.delete(orderId))
    endings.set(orderId, ending)
    await ending
  }

  async function postEnd(orderId: string, options: CallOptions) {
    await endAppend(orderId, options)
    if (appendOrderId.value === orderId)
      reset()
  }

  /** Forgets the append without telling the service. */
  function reset() {
    appendOrderId.value = ''
    endAddOrderTimes.value = ''
    addOrderData.value = []
    addOrderAdvanceTime.value = ''
  }

  watch(
    () => [cartStore.num, userStore.isLogin, storeStore.companyId],
    () => getAppendGoods().catch(console.error),
  )

  return {
    appendOrderId,
    endAddOrderTimes,
    addOrderData,
    addOrderAdvanceTime,
    setAddOrderId,
    setEndAddOrderTimes,
    getAppendGoods,
    endAppendOrder,
    followEnd,
    reset,
  }
}, { persist: true })
