import type { Services } from '../../../services/server'
import type { MediaFile } from '@/platform/media'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { startServices } from '../../../services/server'
import { createHost, mountHook } from '../../../tests/host'

let services: Services
beforeEach(async () => {
  services = await startServices()
})
afterEach(() => services.stop())

const pictures = (...names: string[]): MediaFile[] => names.map(path => ({ type: 'image', path, extension: 'png' }))

async function startUploader() {
  const host = createHost({ services })
  const { useUploader } = await import('./use-uploader')
  const { result } = await mountHook(() => useUploader('refund'))
  const contentOf = async (url?: string) => (await fetch(`${services.url}${new URL(url ?? '').pathname}`)).text()
  return { host, contentOf, ...result }
}

it('stores every file under an address of its own, although all start at once', async () => {
  vi.spyOn(Date, 'now').mockReturnValue(1_800_000_000_000)
  vi.spyOn(Math, 'random').mockReturnValueOnce(0.5).mockReturnValueOnce(0.5).mockReturnValueOnce(0.5).mockReturnValue(0.25)
  const { upload, contentOf } = await startUploader()

  const urls = await upload(pictures('a', 'b'))
  expect(urls[0]).toMatch(/\/xcx\/refund\/1800000000000-500\.png$/)
  expect(await Promise.all(urls.map(contentOf))).toEqual(['a', 'b'])
})

it('locks the page until the last file is done, also when one fails before', async () => {
  const { host, upload } = await startUploader()
  services.fail('upload', '', { kind: 'cut' }, 1)
  services.fail('upload', '', { kind: 'slow', ms: 300 }, 1)

  const done = upload(pictures('a', 'b'))
  await vi.waitFor(() => expect(services.callsTo('').length).toBe(2))
  await new Promise(resolve => setTimeout(resolve, 100))
  expect(host.ui).toMatchObject({ loading: '上传中，请稍侯', toasts: [] })

  expect((await done).filter(Boolean)).toHaveLength(1)
  expect(host.ui).toMatchObject({ loading: null, toasts: [{ title: '上传失败' }] })
})

it('locks the page already while it waits for a token, and frees it when none comes', async () => {
  const { host, upload } = await startUploader()
  services.fail('store', 'api/upload/gettoken', { kind: 'cut' }, 1)
  const showLoading = vi.spyOn(uni, 'showLoading')

  await expect(upload(pictures('a'))).rejects.toBeDefined()
  expect(showLoading).toHaveBeenCalledWith({ title: '上传中，请稍侯', mask: true })
  await vi.waitFor(() => expect(host.ui.loading).toBeNull())
})

it('keeps its token while it is taken, and fetches another one after a refusal', async () => {
  const { upload } = await startUploader()
  await upload(pictures('a'))
  await upload(pictures('b'))
  expect(services.callsTo('api/upload/gettoken')).toHaveLength(1)

  services.chain.uploads.expireTokens()
  expect(await upload(pictures('c'))).toEqual([undefined])
  expect(await upload(pictures('c'))).toEqual([expect.any(String)])
})
