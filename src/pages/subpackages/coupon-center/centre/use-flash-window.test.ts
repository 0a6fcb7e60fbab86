import type { CouponFlashWindow } from '@/api/coupons'
import { afterEach, expect, it, vi } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { createHost, mountPlainHook } from '../../../../../tests/host'
import { CouponClaimState } from '../../../../constants/coupons'

const START = 1_800_000_000
afterEach(() => void vi.useRealTimers())

async function showWindow(flash: CouponFlashWindow) {
  vi.useFakeTimers({ now: START * 1000 })
  createHost()
  const { useFlashWindow } = await import('./use-flash-window')
  const shown = shallowRef(flash)
  const reload = vi.fn()
  return { shown, reload, ...mountPlainHook(() => useFlashWindow(() => shown.value, reload)) }
}

const { NOT_STARTED, CLAIMING, ENDED } = CouponClaimState
const flash = (coupon_status: CouponClaimState, start: number, end: number) => ({ coupon_status, apply_start_time: String(START + start), apply_end_time: START + end })

it('opens on a phone whose clock is ten seconds ahead, with few questions', async () => {
  const { shown, reload, result, unmount } = await showWindow(flash(NOT_STARTED, 5, 3730))
  await vi.advanceTimersByTimeAsync(4000)
  expect([result.timeLeft.value, reload.mock.calls.length]).toEqual(['0:00:01', 0])
  await vi.advanceTimersByTimeAsync(11_000)
  expect(reload.mock.calls.length).toBeGreaterThan(2)
  expect(reload.mock.calls.length).toBeLessThan(6)

  shown.value = flash(CLAIMING, 5, 15 + 3725)
  reload.mockClear()
  await vi.advanceTimersByTimeAsync(1000)
  expect(result.timeLeft.value).toBe('1:02:04')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(reload).not.toHaveBeenCalled()
  unmount()
})

it('opens on a phone whose clock is ten seconds behind, with two questions more', async () => {
  const { shown, reload, unmount } = await showWindow(flash(NOT_STARTED, 30, 3600))
  await vi.advanceTimersByTimeAsync(19_000)
  expect(reload).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(reload).toHaveBeenCalledTimes(1)
  // The window is not open yet: the services answer the same one again.
  shown.value = flash(NOT_STARTED, 30, 3600)
  await vi.advanceTimersByTimeAsync(9000)
  expect(reload).toHaveBeenCalledTimes(2)

  shown.value = flash(CLAIMING, 30, 3600)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(reload).toHaveBeenCalledTimes(2)
  unmount()
})

it('counts hours beyond a day, and nothing after the end', async () => {
  const { shown, result, unmount } = await showWindow(flash(CLAIMING, -10, 26 * 3600 + 309))
  expect(result.timeLeft.value).toBe('26:05:09')
  shown.value = flash(ENDED, -10, -5)
  await nextTick()
  expect(result.timeLeft.value).toBe('')
  unmount()
})
