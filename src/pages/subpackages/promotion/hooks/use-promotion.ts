import type { PromotionBill } from '@/api/promotions'
import type { DeliveryType } from '@/constants/delivery'
import type { CallOptions } from '@/utils/request/request'
import { computed } from 'vue'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useEnding } from '@/hooks/time/use-ending'
import { isSet } from '@/utils/numeric'
import { queryClient } from '@/utils/query-client'
import { useCartChanges } from './use-cart-changes'

interface PromotionSettings<Answer, Question> {
  /** Names the question in the cache. */
  path: string
  getBillId: () => string | undefined
  /** What it depends on beside the promotion and the store. */
  getMore?: () => Question
  ask: (body: { bill_id: string, store_id: string, delivery_type: DeliveryType } & Question, call: CallOptions) => Promise<Answer | null>
  /** Told when the promotion is over. */
  overText: string
}

const READING_TIME = 1500

/** A promotion as the current store has it. Once it is over there is nothing to see: the page says so and closes. */
export function usePromotion<Answer extends { bill?: PromotionBill | null }, Question extends object = object>(settings: PromotionSettings<Answer, Question>) {
  const { path, getBillId, getMore, ask, overText } = settings
  const { storeId, deliveryType } = useStoreInfo()

  const billId = computed(() => getBillId() ?? '')
  const more = computed(() => getMore?.() ?? {} as Question)

  const { answer, ...load } = useStoreAnswer({
    queryKey: () => [path, { billId: billId.value, ...more.value, storeId: storeId.value, deliveryType: deliveryType.value }],
    ask: call => ask({ bill_id: billId.value, ...more.value, store_id: storeId.value, delivery_type: deliveryType.value }, call),
    subject: () => billId.value,
    keepsAnswer: true,
  })
  useCartChanges(() => {
    // The answers to other orders of the goods hold the sums of the cart as it was.
    queryClient.removeQueries({ queryKey: [path], type: 'inactive' })
    load.reload()
  })

  // Nothing at all is an answer too, except to a page that asks for no promotion.
  const isAnswered = () => Boolean(billId.value) && ['there', 'empty'].includes(load.state.value)
  const isOver = computed(() => isAnswered() && !isSet(answer.value?.bill?.bill_id))
  useEnding(isOver, overText, READING_TIME)

  return { ...load, promotion: computed(() => isOver.value ? undefined : answer.value) }
}
