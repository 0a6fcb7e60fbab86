import { beforeEach, expect, it, vi } from 'vitest'
import { mountHook } from '../../../tests/host'

beforeEach(() => void vi.useFakeTimers())

async function openPage() {
  const { useCountDown } = await import('./use-count-down')
  return mountHook(() => useCountDown(5))
}

it('counts once, however often it is started, and anew after a stop', async () => {
  const { countDown, isPending, start, terminate } = (await openPage()).result
  start()
  vi.advanceTimersByTime(1000)
  start()
  vi.advanceTimersByTime(1000)
  terminate()
  vi.advanceTimersByTime(3000)
  expect([countDown.value, isPending.value]).toEqual([3, false])

  start()
  expect([countDown.value, isPending.value]).toEqual([5, true])
  vi.advanceTimersByTime(5000)
  expect([countDown.value, isPending.value]).toEqual([0, false])
  expect(vi.getTimerCount()).toBe(0)
})

it('has moved on when the phone slept meanwhile, and ends with its page', async () => {
  const { result, unmount } = await openPage()
  result.start()
  vi.setSystemTime(Date.now() + 2000)
  vi.advanceTimersByTime(1000)
  expect(result.countDown.value).toBe(2)
  unmount()
  expect(vi.getTimerCount()).toBe(0)
})
