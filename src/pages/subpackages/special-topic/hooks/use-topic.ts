import type { TopicGoods } from '@/api/topics'
import type { LoadPhase } from '@/hooks/page/use-answer'
import type { CallOptions } from '@/utils/request/request'
import { isEqual } from 'es-toolkit'
import { computed, ref, watch } from 'vue'
import { getTopic, getTopicGoods, TOPIC } from '@/api/topics'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { closeOrGoHome } from '@/utils/navigation'
import { queryClient } from '@/utils/query-client'
import { refusalOf } from '@/utils/request/failure'

/** `errno` of a topic that is over, or that the store does not have. */
const OVER = ['153005', '153001']
/** The time to read why the page closes, in ms. */
const READING_TIME = 1500

export interface TopicGoodsQuestion {
  queryKey: unknown[]
  /** The query key of the topic itself, without its goods. */
  topicKey: unknown[]
  ask: (options: CallOptions) => Promise<TopicGoods>
}

/** Shows the former topic and goods until the next answers are there, so that the page keeps its scroll position. */
export function keepShown(former: TopicGoodsQuestion, next: TopicGoodsQuestion) {
  for (const part of ['topicKey', 'queryKey'] as const) {
    if (!queryClient.getQueryData(next[part]))
      queryClient.setQueryData(next[part], queryClient.getQueryData(former[part]), { updatedAt: 1 })
  }
}

/** A topic and its goods in the current store. If the topic is over, the page closes unless `staysWhenOver` is true. */
export function useTopic(getTopicId: () => string, staysWhenOver: () => boolean) {
  const { storeId, deliveryType, location } = useStoreInfo()
  const { whenOnTop } = usePageMoves()

  const getSubject = () => ({ storeId: storeId.value, topicId: getTopicId(), deliveryType: deliveryType.value })
  const getBody = () => ({ store_id: storeId.value, topic_id: getTopicId(), delivery_type: deliveryType.value })

  const subjectThatIsOver = ref('')
  /** Whether the topic is over in the current store. Another store, found meanwhile, may still have it. */
  const isOver = computed(() => JSON.stringify(getSubject()) === subjectThatIsOver.value)

  function leaveIfOver(error: unknown, subject: string) {
    if (!OVER.includes(refusalOf(error).errno ?? ''))
      return
    subjectThatIsOver.value = subject
    if (!staysWhenOver())
      whenOnTop(() => isOver.value && closeOrGoHome(), { after: READING_TIME })
  }

  /** Turns the error of a topic that is over into `empty`, because trying again would not help. */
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

  const getTopicKey = () => [TOPIC, getSubject()]

  /** Returns the request for the goods, for the current store, delivery type and location. */
  function getGoodsQuestion(): TopicGoodsQuestion {
    const { city = '', latitude = '', longitude = '' } = location.value ?? {}
    const place = { city, latitude, longitude }
    const body = { ...getBody(), ...place }
    return { queryKey: ['/api/topic/index', { ...getSubject(), ...place }], topicKey: getTopicKey(), ask: call => whileOpen(() => getTopicGoods(body, call)) }
  }

  // The former goods stay when only the location changes, because there may be no connection at the new place. They go
  // when the store changes, because the new one may not sell them.
  watch(getGoodsQuestion, (next, former) => {
    if (isEqual(next.topicKey, former.topicKey))
      keepShown(former, next)
  }, { flush: 'sync' })

  const enabled = () => Boolean(getTopicId())
  const info = useStoreAnswer({
    queryKey: getTopicKey,
    ask: call => whileOpen(() => getTopic(getBody(), call)),
    enabled,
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
