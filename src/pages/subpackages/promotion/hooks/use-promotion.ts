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
  /** Identifies the request in the cache. */
  path: string
  getBillId: () => string | undefined
  /** What the request depends on, besides the promotion and the store. */
  getMore?: () => Question
  ask: (body: { bill_id: string, store_id: string, delivery_type: DeliveryType } & Question, call: CallOptions) => Promise<Answer | null>
  /** The toast for a promotion that is over. */
  overText: string
}

const READING_TIME = 1500

/** Loads a promotion for the current store. If the promotion is over, a toast says so and the page closes. */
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
    // Removes the answers for other sort orders, because they contain the cart's former sums.
    queryClient.removeQueries({ queryKey: [path], type: 'inactive' })
    load.reload()
  })

  // An empty answer also means that the promotion is over, unless the page's link names none.
  const isAnswered = () => Boolean(billId.value) && ['there', 'empty'].includes(load.state.value)
  const isOver = computed(() => isAnswered() && !isSet(answer.value?.bill?.bill_id))
  useEnding(isOver, overText, READING_TIME)

  return { ...load, promotion: computed(() => isOver.value ? undefined : answer.value) }
}
