import type { TopicGoods } from '../topic'
import type { LoadPhase } from '@/hooks/use-answer'
import type { CallOptions } from '@/utils/request/request'
import { computed, ref, watch } from 'vue'
import { usePageMoves } from '@/hooks/use-page-moves'
import { useStoreAnswer } from '@/hooks/use-store-answer'
import { useStoreInfo } from '@/hooks/use-store-info'
import { closeOrGoHome } from '@/utils/navigation'
import { queryClient } from '@/utils/query-client'
import { refusalOf } from '@/utils/request/failure'
import { getTopic, getTopicGoods } from '../topic'

/** `errno` of a topic that is over, or that the store does not have. */
const OVER = ['153005', '153001']
/** For the toast that says so. */
const READING_TIME = 1500

export interface TopicGoodsQuestion {
  queryKey: unknown[]
  ask: (options: CallOptions) => Promise<TopicGoods>
}

/** The page keeps these goods, and so its place, until those of the new question are there. */
export function keepGoods(queryKey: unknown[], shown?: TopicGoods) {
  queryClient.setQueryData<TopicGoods>(queryKey, known => known ?? shown, { updatedAt: 1 })
}

/** A topic and its goods in the current store. `staysWhenOver`: the page has something else to show. */
export function useTopic(getTopicId: () => string, staysWhenOver: () => boolean) {
  const { storeId, deliveryType, location } = useStoreInfo()
  const { whenOnTop } = usePageMoves()

  const getSubject = () => ({ storeId: storeId.value, topicId: getTopicId(), deliveryType: deliveryType.value })
  const getBody = () => ({ store_id: storeId.value, topic_id: getTopicId(), delivery_type: deliveryType.value })

  const subjectThatIsOver = ref('')
  /** Another store, found meanwhile, may have the topic. */
  const isOver = computed(() => JSON.stringify(getSubject()) === subjectThatIsOver.value)

  function leaveIfOver(error: unknown, subject: string) {
    if (!OVER.includes(refusalOf(error).errno ?? '') || staysWhenOver())
      return
    subjectThatIsOver.value = subject
    whenOnTop(() => isOver.value && closeOrGoHome(), { after: READING_TIME })
  }

  /** What is over would not load at a second try. */
  const unlessOver = (phase: LoadPhase) => phase === 'error' && isOver.value ? 'empty' : phase

  async function whileOpen<Answer>(ask: () => Promise<Answer>) {
    const subject = JSON.stringify(getSubject())
    try {
      return await ask()
    }
    catch (error) {
      leaveIfOver(error, subject)
      throw error
    }
  }

  /** As the customer shops now. */
  function getGoodsQuestion(): TopicGoodsQuestion {
    const { city = '', latitude = '', longitude = '' } = location.value ?? {}
    const place = { city, latitude, longitude }
    const body = { ...getBody(), ...place }
    return { queryKey: ['/api/topic/index', { ...getSubject(), ...place }], ask: call => whileOpen(() => getTopicGoods(body, call)) }
  }

  // Who moves on may have no connection there. Another store's goods may not be for sale here.
  watch([() => getGoodsQuestion().queryKey, () => JSON.stringify(getSubject())], ([key, subject], [formerKey, formerSubject]) => {
    if (subject === formerSubject)
      keepGoods(key, queryClient.getQueryData(formerKey))
  }, { flush: 'sync' })

  const enabled = () => Boolean(getTopicId())
  const info = useStoreAnswer({
    queryKey: () => ['/api/topic/topic', getSubject()],
    ask: call => whileOpen(() => getTopic(getBody(), call)),
    enabled,
    keepsAnswer: true,
  })
  const goods = useStoreAnswer({
    queryKey: () => getGoodsQuestion().queryKey,
    ask: call => getGoodsQuestion().ask(call),
    enabled,
  })

  return {
    topic: info.answer,
    topicState: computed(() => unlessOver(info.state.value)),
    retryTopic: info.retry,
    categories: computed(() => goods.answer.value?.category ?? []),
    goodsState: computed(() => goods.answer.value?.category.length === 0 ? 'empty' : unlessOver(goods.state.value)),
    retryGoods: goods.retry,
    getGoodsQuestion,
  }
}
