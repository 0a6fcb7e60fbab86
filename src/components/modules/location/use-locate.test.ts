import { expect, it, vi } from 'vitest'
import { createHost, letCallsEnd, mountHook } from '../../../../tests/host'

it.each([
  { isPermitted: true, leaves: false, toasts: 1, explained: 0 },
  { isPermitted: false, leaves: false, toasts: 0, explained: 1 },
  { isPermitted: true, leaves: true, toasts: 0, explained: 0 },
])('says what is in the way to who still waits: %j', async ({ isPermitted, leaves, toasts, explained }) => {
  const { ui } = createHost({ page: 'pages/subpackages/game/webview/webview' })
  const { useLocate } = await import('./use-locate')
  const explain = vi.fn()
  const { result: locate, unmount } = await mountHook(() => useLocate(explain))
  let fail = () => {}
  vi.spyOn(uni, 'getLocation').mockImplementation(options => void (fail = () => options?.fail?.({ errMsg: 'getLocation:fail' })))
  const locating = locate(isPermitted)
  await letCallsEnd()
  if (leaves)
    unmount()
  fail()
  await locating
  await letCallsEnd()
  expect([ui.toasts.length, explain.mock.calls.length]).toEqual([toasts, explained])
})
