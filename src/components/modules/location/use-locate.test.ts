import { expect, it, vi } from 'vitest'
import { createHost, mountHook, passTime } from '../../../../tests/host'

it.each([
  { isPermitted: true, leaves: false, toasts: 1, explained: 0 },
  { isPermitted: false, leaves: false, toasts: 0, explained: 1 },
  { isPermitted: true, leaves: true, toasts: 0, explained: 0 },
])('says what is in the way to who still waits: %j', async ({ isPermitted, leaves, toasts, explained }) => {
  vi.useFakeTimers()
  const { ui } = createHost({ page: 'pages/subpackages/game/webview/webview' })
  const { useLocate } = await import('./use-locate')
  const explain = vi.fn()
  const { result: locate, unmount } = await mountHook(() => useLocate(explain))
  void locate(isPermitted)
  if (leaves)
    unmount()
  // In this test, no map service answers, however often it is asked.
  await passTime(10_000)
  expect([ui.toasts.length, explain.mock.calls.length]).toEqual([toasts, explained])
})
