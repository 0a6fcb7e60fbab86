import type { Ref } from 'vue'
import type { OrderChoices } from './order-choices'
import type { OrderProgress } from './order-progress'
import type { ChangedLines, RecomputeRequest } from '@/api/checkout'
import type { OrderSettlement } from '@/api/settlement'
import type { PageMoves } from '@/hooks/page/use-page-moves'
import { computed, ref } from 'vue'
import { recomputeSettlement } from '@/api/checkout'
import { queueToast } from '@/constants/common'
import { SettleErrno } from '@/constants/settlement'
import { useAddressStore } from '@/store/modules/address'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { useDeliveryStore } from '@/store/modules/delivery'
import { useStoreStore } from '@/store/modules/store'
import { newestWanted } from '@/utils/late-answers'
import { isSameId } from '@/utils/numeric'
import { refusalOf, UNEXPLAINED } from '@/utils/request/failure'
import { composeRecompute } from './requests'

export interface RecomputeOptions {
  /** Decides anew which time stands. */
  applyTime?: boolean
  /** Something has changed elsewhere: the address, the cards, the membership. */
  forced?: boolean
  /** The services have to know of a choice first. Nothing is ordered meanwhile. */
  after?: Promise<unknown>
}

interface Recomputing {
  choices: OrderChoices
  page: Ref<PageMoves | undefined>
  progress: Ref<OrderProgress>
  apply: (settlement: OrderSettlement, applyTime: boolean) => void
}

const READING_TIME = 1500

/** Only the cart can help. */
const BACK_TO_CART: string[] = [SettleErrno.TOO_LITTLE, SettleErrno.TOO_HEAVY, SettleErrno.GOODS_CHANGED, SettleErrno.OUT_OF_REACH]

export function hasChangedLines(answer: Partial<ChangedLines>) {
  return [answer.tips_goods_list, answer.tips_quantity_list, answer.tips_express_list].some(list => list?.length)
}

/** Where the order comes from, where it goes to, and the one that it joins. */
const getPlace = () => [useStoreStore().storeId, useAddressStore().deliveryAddress.id ?? '', useAppendOrderStore().appendOrderId].join()

const findOtherStore = () => void useAddressStore().fetchNearestStore()

/** Asks for new proposals. The newest question counts, whatever order the answers come in. */
export function useRecompute({ choices, page, progress, apply }: Recomputing) {
  const isRecomputing = ref(false)
  const startAsking = newestWanted()
  /** Something was chosen or has changed that the proposal on the screen does not know of. */
  const isOutdated = ref(false)
  const pricedPlace = ref('')
  const needsRecompute = computed(() => isOutdated.value || pricedPlace.value !== getPlace())

  /** What the questions since the last answer wanted: the newest one speaks for all. */
  let wanted: RecomputeOptions = {}
  /** The service may say again and again that an append is over. */
  let hasRepeated = false

  /** For a proposal that was made just now; answers to former questions count no more. */
  function startAnew() {
    startAsking()
    isRecomputing.value = false
    isOutdated.value = false
    pricedPlace.value = getPlace()
    wanted = {}
    hasRepeated = false
  }

  /** Asks for a proposal by what is chosen now. Gives it when the customer has to look at changed goods first. Never rejects. */
  async function refresh({ applyTime = false, forced = false, after }: RecomputeOptions = {}): Promise<ChangedLines | undefined> {
    if (!choices.orderInfo)
      return
    isOutdated.value = true
    // No other proposal may come while an order is made of the present one, or after that.
    if (progress.value.step !== 'open')
      return
    wanted = { applyTime: applyTime || wanted.applyTime, forced: forced || wanted.forced }
    const isNewest = startAsking()
    isRecomputing.value = true
    if (after) {
      await after
      // Whoever asked since then did so too early.
      if (!isNewest())
        return refresh()
    }
    const answer = await ask(choices.orderInfo, isNewest)
    if (isNewest())
      isRecomputing.value = false
    return answer && hasChangedLines(answer) ? answer : undefined
  }

  async function ask(settlement: OrderSettlement, isNewest: () => boolean) {
    const place = getPlace()
    let body: RecomputeRequest | undefined
    try {
      body = composeRecompute(settlement, choices)
      const answer = await recomputeSettlement(body)
      if (!isNewest())
        return
      if (!answer)
        throw new Error('The answer holds no proposal')
      const hasOtherStore = !isSameId(useStoreStore().storeId, settlement.store.store_id)
      const { applyTime = false } = takeWishes()
      apply(answer, applyTime || (answer.store_period_all.length > 0 && hasOtherStore))
      isOutdated.value = false
      pricedPlace.value = place
      hasRepeated = false
      return answer
    }
    catch (failure) {
      console.error(failure)
      if (!isNewest())
        return
      const { forced = false } = takeWishes()
      follow(failure, forced || body?.is_change_address === 1)
    }
  }

  function takeWishes() {
    const wishes = wanted
    wanted = {}
    return wishes
  }

  function follow(failure: unknown, isElsewhere: boolean) {
    const { errno = '', errmsg } = refusalOf(failure)
    if (errno === SettleErrno.OUT_OF_REACH && (isElsewhere || useDeliveryStore().hasHalfDayDelivery)) {
      choices.unableToDeliver = true
      return findOtherStore()
    }
    if (errno === SettleErrno.COMES_FROM_STORE && isElsewhere) {
      choices.isNationwideToInstant = true
      return findOtherStore()
    }

    queueToast(errmsg || UNEXPLAINED)
    if (BACK_TO_CART.includes(errno))
      page.value?.goBack({ after: READING_TIME })
    if (errno === SettleErrno.APPEND_IS_OVER)
      repeatWithoutAppend()
    else
      hasRepeated = false
  }

  function repeatWithoutAppend() {
    useAppendOrderStore().followEnd()
    if (!hasRepeated)
      page.value?.whenOnTop(() => void refresh(), { after: READING_TIME })
    hasRepeated = !hasRepeated
  }

  return { isRecomputing, needsRecompute, startAnew, refresh }
}
