import { expect, it, vi } from 'vitest'
import { createHost, fire, mountHook } from '../../../../../tests/host'

it('answers the page that opened this one, also after it has opened another itself', async () => {
  createHost({ page: 'pages/cart/index' })
  const { openPage } = await import('@/utils/navigation')
  const { useOpener } = await import('./use-opener')
  const click = vi.fn()
  await openPage<{ click: string, select: void }>('/pages/search/index', { click })
  const { result: opener } = await mountHook(() => useOpener<{ click: string, select: void }>())
  await fire('load')

  await openPage('/pages/products/detail/index')
  await uni.navigateBack()
  opener.answer('select')
  expect(opener.answer('click', '禾岚路 1 号')).toBe(true)
  expect(click).toHaveBeenCalledExactlyOnceWith('禾岚路 1 号')
})
