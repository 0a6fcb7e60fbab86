import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createHost, mountHook } from '../../../../../tests/host'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

it('searches after a pause, and forgets what was typed before another word was taken', async () => {
  createHost()
  const { useKeyword } = await import('./use-keyword')
  const { useAddressSearchStore } = await import('./search-history')
  const { result: { typed, keyword, type, take, search } } = await mountHook(useKeyword)

  type('阳光')
  vi.advanceTimersByTime(900)
  type('阳光花园')
  vi.advanceTimersByTime(900)
  expect(keyword.value).toBe('')
  vi.advanceTimersByTime(100)
  expect(keyword.value).toBe('阳光花园')

  type('')
  vi.advanceTimersByTime(2000)
  expect(keyword.value).toBe('阳光花园')
  type('和园')
  take('')
  vi.advanceTimersByTime(2000)
  expect([typed.value, keyword.value]).toEqual(['', ''])

  for (const word of ['一', '二', '三', '四', '五', '六', '三']) {
    type(word)
    search()
  }
  expect(useAddressSearchStore().searchHistory).toEqual(['三', '六', '五', '四', '二'])
})
