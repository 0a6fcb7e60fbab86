import { expect, it, vi } from 'vitest'
import { createHost } from '../../../../tests/host'

const shareMiniProgramToChat = vi.fn(async () => true)
vi.doMock('@/utils/wechat-share', () => ({ shareMiniProgramToChat }))

it.each([
  ['sends the card when its picture is drawn', false, [[{ title: '草莓', imageUrl: 'drawn.png', path: 'pages/goods' }]]],
  ['leaves a customer alone who has gone on to another page', true, []],
])('%s', async (_, leaves, sent) => {
  createHost({ page: 'pages/products/detail/index' })
  shareMiniProgramToChat.mockClear()
  const { useShareTap } = await import('./use-share-tap')
  let finish = (_picture: string) => {}
  const sharing = useShareTap()({ name: '草莓', path: 'pages/goods', getImage: () => new Promise(resolve => finish = resolve) })
  if (leaves)
    await uni.navigateTo({ url: '/pages/search/index' })
  finish('drawn.png')
  expect(await sharing).toBe(!leaves)
  expect(shareMiniProgramToChat.mock.calls).toEqual(sent)
})
