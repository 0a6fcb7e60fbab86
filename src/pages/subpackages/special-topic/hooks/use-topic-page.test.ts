import { expect, it } from 'vitest'
import { ref, shallowRef } from 'vue'
import { createHost, mountHook } from '../../../../../tests/host'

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
