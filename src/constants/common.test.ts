import { beforeEach, expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

const common = () => import('./common')

beforeEach(() => void vi.useFakeTimers())

it('shows each text for a time and in lines that suit its length', async () => {
  const host = createHost()
  const { queueToast } = await common()
  const digits = '0123456789'
  queueToast('')
  queueToast('\n'.repeat(15))
  for (const length of [10, 11, 14, 15, 30])
    queueToast(digits.repeat(3).slice(0, length))
  queueToast(`第一行\n\n${digits}`, 900)
  await vi.runAllTimersAsync()

  expect(host.ui.toasts.map(({ title, duration }) => [title, duration])).toEqual([
    ['0123456789', 2000],
    ['01234567890', 5000],
    ['01234567890123', 5000],
    ['012345678901\n234', 5000],
    ['012345678901\n234567890123\n456789', 5000],
    ['第一行\n0123456789', 900],
  ])
})

it('shows one toast after the other and a burst of one text once', async () => {
  const host = createHost()
  const { queueToast, toastQueue } = await common()
  const shown = () => host.ui.toasts.map(({ title }) => title)

  queueToast('复制成功')
  queueToast('复制成功')
  expect(toastQueue.getQueueLength()).toBe(0)
  await vi.advanceTimersByTimeAsync(1000)
  // The first toast is on the screen by now, so that its text may be shown once more after it.
  queueToast('复制成功')
  queueToast('复制成功')
  queueToast('已售罄')
  expect(shown()).toEqual(['复制成功'])
  await vi.advanceTimersByTimeAsync(1000)
  expect(shown()).toEqual(['复制成功', '复制成功'])

  toastQueue.clearQueue()
  await vi.runAllTimersAsync()
  expect(shown()).toEqual(['复制成功', '复制成功'])
})

it('leaves a toast its time that has taken the place of a queued one', async () => {
  const { ui } = createHost()
  const { queueToast } = await common()
  queueToast('请求超时')
  await vi.advanceTimersByTimeAsync(1900)
  uni.showToast({ title: '验证失败', icon: 'none', duration: 2000 })
  await vi.advanceTimersByTimeAsync(200)
  expect(ui.sharedPlace?.title).toBe('验证失败')
})

it.each<[name: string, showToast: typeof uni.showToast]>([
  ['refuses', (options?: UniNamespace.ShowToastOptions) => void options?.fail?.({ errMsg: 'showToast:fail' })],
  ['breaks on', () => {
    throw new Error('no screen')
  }],
])('goes on after a toast that the host %s, and after one that the queue refuses', async (_, showToast) => {
  const host = createHost()
  const { queueToast, toastQueue } = await common()
  const outcomes: string[] = []
  vi.spyOn(uni, 'showToast').mockImplementationOnce(showToast)
  toastQueue.push({ title: '失败', fail: () => outcomes.push('fail'), complete: () => outcomes.push('complete') })
  expect(() => toastQueue.push({ title: '' })).toThrow('Toast title is required when icon is none')
  queueToast('下一条')
  await vi.runAllTimersAsync()

  expect(outcomes).toEqual(['fail', 'complete'])
  expect(host.ui.toasts.map(({ title }) => title)).toEqual(['下一条'])
})

it('knows the tab pages', async () => {
  const { isTabPage } = await common()
  for (const [page, expected] of [[undefined, false], ['pages/member-pay/index', true], ['pages/rank/index', false]] as const) {
    createHost({ page })
    expect(isTabPage(), page).toBe(expected)
  }
})

it('takes mobile numbers with and without the country prefix', async () => {
  const { MOBILE_REGEX } = await common()
  const numbers = ['13812345678', '+8613812345678', '008613812345678', '12812345678', '1381234567', '138 1234 5678', '8613812345678']
  expect(numbers.filter(number => MOBILE_REGEX.test(number))).toEqual(numbers.slice(0, 3))
})
