import type { useStoreOpening } from './use-store-opening'
import type { LoadPhase } from '@/hooks/page/use-answer'
import type { useLanding } from '@/hooks/share/use-landing'
import { computed, ref, watch } from 'vue'
import { getFirstPurchaseZone } from '@/api/topics'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { FIRST_PURCHASE, groupZone } from '../first-purchase'
import { useTopic } from './use-topic'

type Landing = Pick<ReturnType<typeof useLanding>, 'options' | 'scene' | 'isDecoded' | 'isUnread' | 'readLink'>

/** What the page is about: a topic, the goods for a first purchase, or a store that is about to open. */
export function useTopicPage({ options, scene, isDecoded, isUnread, readLink }: Landing, opening: ReturnType<typeof useStoreOpening>) {
  const { storeId, deliveryType } = useStoreInfo()

  const isFirstPurchase = computed(() => options.type === 'first_sale')
  const topicId = ref('')
  /** The topic for which the page was opened. */
  let firstTopicId = ''
  watch([isDecoded, scene], () => {
    if (!isDecoded.value || isFirstPurchase.value)
      return
    // If the code names no topic, the page keeps the one that it shows.
    topicId.value = scene.value.topic_id || topicId.value || options.topic_id || ''
    firstTopicId ||= topicId.value
  }, { immediate: true, flush: 'sync' })

  /** Options that open the page with its current topic. If that has changed, they lack the code for the first one. */
  const linkOptions = computed(() => topicId.value === firstTopicId ? options : { ...options, scene: undefined, topic_id: topicId.value })

  const topic = useTopic(() => topicId.value, () => Boolean(options.newStoreId))

  const zone = useStoreAnswer({
    queryKey: () => ['/api/promotionrule/promotionzone', { storeId: storeId.value, deliveryType: deliveryType.value }],
    ask: call => getFirstPurchaseZone({ store_id: storeId.value, delivery_type: deliveryType.value }, call),
    enabled: isFirstPurchase,
    keepsAnswer: true,
  })

  function getOpeningState(): LoadPhase {
    if (opening.banners.value.length)
      return 'there'
    return opening.state.value === 'there' || !options.newStoreId ? 'empty' : opening.state.value
  }

  const topicState = computed((): LoadPhase => {
    if (isFirstPurchase.value)
      return zone.state.value
    if (!isDecoded.value)
      return 'loading'
    if (!topicId.value)
      return isUnread.value ? 'error' : getOpeningState()
    return topic.topicState.value === 'empty' && options.newStoreId ? getOpeningState() : topic.topicState.value
  })

  function retryTopic() {
    if (isFirstPurchase.value)
      return zone.retry()
    if (topicId.value && topic.topicState.value === 'error')
      return topic.retryTopic()
    return isUnread.value ? readLink() : opening.reload()
  }

  const shownTopic = computed(() => {
    if (!isFirstPurchase.value)
      return topic.topic.value
    return zone.answer.value?.length ? FIRST_PURCHASE : undefined
  })

  return {
    isFirstPurchase,
    linkOptions,
    title: computed(() => shownTopic.value?.name ?? (options.scene || options.topic_id || isFirstPurchase.value ? '' : '新店预告')),
    topic: shownTopic,
    topicState,
    retryTopic,
    categories: computed(() => isFirstPurchase.value ? groupZone(zone.answer.value ?? []) : topic.categories.value),
    goodsState: computed(() => isFirstPurchase.value ? zone.state.value : topic.goodsState.value),
    retryGoods: topic.retryGoods,
    getGoodsQuestion: topic.getGoodsQuestion,
  }
}
