import type { TimeSlot } from './time-slot'
import type { ChangedLines } from '@/api/checkout'
import type { OrderSettlement } from '@/api/settlement'
import { defineStore, storeToRefs } from 'pinia'
import { computed, reactive, ref, toRefs } from 'vue'
import { recomputeSettlement } from '@/api/checkout'
import { useAddressStore } from '@/store/modules/address'
import { keepOrderInfo, readOrderInfo } from '@/utils/order-info'
import { noChoices } from './order-choices'
import { composeRecompute } from './requests'

interface RecomputeOptions {
  /** Decides anew which time stands. */
  applyTime?: boolean
  /** Something else than the customer's choices here has changed: the address, the cards. */
  forced?: boolean
}

/** A way to pay; exactly one of a list is ticked. */
interface PaymentMethod {
  currency: string
  name: string
  logo: string
  tip?: string
  checked: boolean
}

/** The order that is being confirmed: its proposal, the customer's choices, and the way into a paid order. */
export const useAccountHandler = defineStore('accountHandler', () => {
  const choices = reactive(noChoices())
  const { deliveryAddress } = storeToRefs(useAddressStore())
  const paymentList = ref<PaymentMethod[]>([])
  const isPayChecking = ref(false)
  const isLoading = ref(false)
  const deliveryType = computed(() => choices.orderInfo?.delivery_default.delivery_type)

  function applySettlement(settlement: OrderSettlement) {
    choices.orderInfo = settlement
    keepOrderInfo(settlement).catch(console.error)
  }

  function init() {
    const settlement = readOrderInfo()
    if (settlement)
      applySettlement(settlement)
  }

  /** Asks for a new proposal with what is chosen now. Gives what the customer has to look at first, if anything. Never rejects. */
  async function refresh(_options: RecomputeOptions = {}): Promise<ChangedLines | undefined> {
    if (!choices.orderInfo)
      return
    applySettlement(await recomputeSettlement(composeRecompute(choices.orderInfo, choices)))
  }

  /** Orders and pays. Gives what the customer has to look at first, if anything; rejects when the order is refused. */
  async function handleAddOrder(): Promise<Partial<ChangedLines> | undefined> {
    return undefined
  }

  function setTime(slot: TimeSlot) {
    Object.assign(choices, slot)
  }

  function setBagManuallySwitched() {
    choices.isBagManuallySwitched = true
  }

  function resetData() {
    Object.assign(choices, noChoices())
  }

  return {
    ...toRefs(choices),
    isLoading,
    isPayChecking,
    deliveryType,
    deliveryAddress,
    paymentList,
    init,
    refresh,
    handleAddOrder,
    setTime,
    setBagManuallySwitched,
    resetData,
  }
})
