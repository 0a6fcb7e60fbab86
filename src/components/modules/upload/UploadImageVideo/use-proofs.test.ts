import { expect, it } from 'vitest'
import { startServices } from '../../../../../services/server'
import { createHost, mountHook } from '../../../../../tests/host'

it('sends a form all its proofs or none, and lets the customer try again', async () => {
  const services = await startServices()
  createHost({ services })
  Object.assign(uni, { chooseImage: async () => ({ tempFilePaths: ['a.png', 'b.png'], tempFiles: [] }) })
  const { useProofs } = await import('./use-proofs')
  const told: [string, number][] = []
  const { result } = await mountHook(() => useProofs({ maxCount: 2, pathName: 'refund', imagesOnly: false }, (event, urls) => void told.push([event, urls.length])))
  expect(await result.uploadToQiniu()).toBeUndefined()

  await result.pick('image')
  services.fail('upload', '', { kind: 'cut' }, 1)
  await expect(result.uploadToQiniu()).rejects.toThrow('上传失败')
  expect(await result.uploadToQiniu()).toEqual([expect.stringMatching(/xcx\/refund\/\d+-\d+\.png$/), expect.any(String)])
  expect(told).toEqual([['update:files', 1], ['update:files', 2], ['update:files', 3], ['uploadComplete', 2]])
  await services.stop()
})
