import type { AppendAnswer, AppendedGoods } from '@/api/order'
import type { CallOptions } from '@/utils/request/request'
import { defineStore } from 'pinia'
import { ref, shallowRef, watch } from 'vue'
import { endAppend, getAppendedGoods } from '@/api/order'
import { ScheduleTimeType } from '@/constants/delivery'
import { formatMonthDay, formatUnixTime } from '@/utils/format'
import { newestWanted } from '@/utils/late-answers'
import { getCustomer } from '../shopping-context'
import { useCartStore } from './cart'
import { useDeliveryStore } from './delivery'
import { useStoreStore } from './store'
import { useUserStore } from './user'

/** Seconds for which the window is shown open, even if the service's own stays open longer. */
const LONGEST_WINDOW = 600

/** Goods being added to an order that is paid already. */
export const useAppendOrderStore = defineStore('append-order', () => {
  const userStore = useUserStore()
  const storeStore = useStoreStore()
  const cartStore = useCartStore()

  /** The order that goods are added to; empty: none. */
  const appendOrderId = ref('')
  /** When the window closes, in Unix seconds. */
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

  /** For who has heard that the append is over. The service may refuse to end what it no longer knows. */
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
      ? { date: `今天${formatMonthDay(now)}`, timeRange: advance_time, canonicalDate: formatUnixTime(now, 'yyyy-MM-dd') }
      : null, ScheduleTimeType.DELIVERY)
  }

  /** The calls under way that end an append, by order. */
  const endings = new Map<string, Promise<void>>()

  /**
   * Fails, and changes nothing, when the service does not end it. Goods may be added to the order on another phone, and
   * to another order on this one.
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
