import { afterEach, expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

afterEach(() => vi.unstubAllEnvs())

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
