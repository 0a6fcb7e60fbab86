import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

it.each(['app', 'mp-weixin'])('takes the sign away after a failure that nobody tells: %s', async (platform) => {
  vi.stubEnv('UNI_PLATFORM', platform)
  vi.resetModules()
  const { ui } = createHost({})
  const { whileLoading } = await import('./loading')
  const failure = whileLoading(async () => {
    await vi.waitFor(() => expect(ui.loading).toBe('图片生成中..'))
    throw new Error('截屏超时')
  }, '图片生成中..')
  await expect(failure).rejects.toThrow('截屏超时')
  expect(ui.loading).toBeNull()
})

it('keeps the mini program\'s sign when the time of a toast before it runs out', async () => {
  vi.stubEnv('UNI_PLATFORM', 'mp-weixin')
  vi.resetModules()
  const { ui } = createHost({})
  const { whileLoading } = await import('./loading')
  const { ToastQueue } = await import('./toast-queue')
  const toastEnd = new Promise(complete => new ToastQueue().push({ title: '授权失败', duration: 10, complete }))
  await whileLoading(async () => {
    await toastEnd
    expect(ui.sharedPlace?.title).toBe('授权中...')
  }, '授权中...')
})
