import { expect, it, vi } from 'vitest'
import { ref, shallowRef } from 'vue'
import { createHost, enterStore, letCallsEnd, mountHook, openServices, passTime } from '../../../../../tests/host'

const services = await openServices()

it('leads from its card to the topic that a link has put in the place of the first one', async () => {
  createHost({ page: 'pages/subpackages/special-topic/index' })
  const { useStoreOpening } = await import('./use-store-opening')
  const { useTopicPage } = await import('./use-topic-page')
  const scene = shallowRef<{ topic_id?: string }>({})
  const isDecoded = ref(false)
  const options = { scene: 'DECODE1', cid: '9' }
  const { result: { linkOptions } } = await mountHook(() =>
    useTopicPage({ options, scene, isDecoded, isUnread: ref(false), readLink: async () => {} }, useStoreOpening(() => undefined)))
  scene.value = { topic_id: '301' }
  isDecoded.value = true
  expect(linkOptions.value).toEqual(options)

  scene.value = { topic_id: '302' }
  // A code without a topic changes nothing.
  scene.value = {}
  expect(linkOptions.value).toEqual({ topic_id: '302', cid: '9' })
})

async function openNewStore(options: { topic_id: string, newStoreId: string }) {
  vi.useFakeTimers()
  createHost({ services, page: 'pages/subpackages/special-topic/index' })
  const { useStoreOpening } = await import('./use-store-opening')
  const { useTopicPage } = await import('./use-topic-page')
  const landing = { options, scene: shallowRef({}), isDecoded: ref(true), isUnread: ref(false), readLink: async () => {} }
  const { result } = await mountHook(() => useTopicPage(landing, useStoreOpening(() => options.newStoreId)))
  await enterStore(services)
  await letCallsEnd()
  return result
}

it('is content with a new store\'s pictures when its topic is over', async () => {
  const { topicState } = await openNewStore({ topic_id: 'gone', newStoreId: '1008' })
  expect(topicState.value).toBe('there')
})

it('offers another try for a new store\'s topic that did not come', async () => {
  services.fail('store', 'api/topic/topic', { kind: 'cut' })
  const { topic, topicState, retryTopic } = await openNewStore({ topic_id: '1', newStoreId: '1001' })
  for (const pause of [1000, 2000, 4000])
    await passTime(pause)
  expect(topicState.value).toBe('error')
  services.heal()
  retryTopic()
  await letCallsEnd()
  expect(topic.value?.name).toBe('新店来啦')
})
