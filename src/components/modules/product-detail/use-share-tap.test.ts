import { expect, it, vi } from 'vitest'
import { createHost } from '../../../../tests/host'

const shareMiniProgramToChat = vi.fn(async () => true)
const prepareShareThumbnail = vi.fn(async (_: string) => '')
vi.doMock('@/utils/wechat-share', () => ({ shareMiniProgramToChat, prepareShareThumbnail }))

it.each([
  ['sends the card when its picture is ready', false, [[{ title: '草莓', imageUrl: 'plain.png', path: 'pages/goods' }]]],
  ['leaves a customer alone who has gone on to another page', true, []],
])('%s', async (_, leaves, sent) => {
  createHost({ page: 'pages/products/detail/index' })
  vi.clearAllMocks()
  const { useShareTap } = await import('./use-share-tap')
  let finish = (_file: string) => {}
  prepareShareThumbnail.mockReturnValueOnce(new Promise(resolve => finish = resolve))
  const sharing = useShareTap()({ name: '草莓', image: 'plain.png', path: 'pages/goods', getImage: async () => undefined })
  await vi.waitFor(() => expect(prepareShareThumbnail).toHaveBeenCalled())
  if (leaves)
    await uni.navigateTo({ url: '/pages/search/index' })
  finish('small.jpg')
  expect(await sharing).toBe(!leaves)
  expect(shareMiniProgramToChat.mock.calls).toEqual(sent)
})
