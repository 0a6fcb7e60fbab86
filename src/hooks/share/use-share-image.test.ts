import { expect, it, vi } from 'vitest'
import { createHost, openServices } from '../../../tests/host'

const services = await openServices()

async function open() {
  createHost({ services })
  /** Downloads that the test ends itself. */
  const downloads: { url: string, end: () => void }[] = []
  Object.assign(uni, { downloadFile: ({ url }: { url: string }) => new Promise(resolve =>
    downloads.push({ url, end: () => resolve({ statusCode: 200, tempFilePath: url.split('/').at(-1) }) })) })
  const { useShareImage } = await import('./use-share-image')
  const seeDownloads = (count: number) => vi.waitFor(() => expect(downloads).toHaveLength(count))
  return { ...useShareImage(), downloads, seeDownloads }
}

it('keeps the code of the newest invitation, whichever arrives last', async () => {
  const { miniCodeImg, getMiniCodeImage, downloads, seeDownloads } = await open()
  const older = getMiniCodeImage(9001)
  await seeDownloads(1)
  const newer = getMiniCodeImage(9002)
  await seeDownloads(2)
  downloads[1].end()
  await newer
  downloads[0].end()
  await older
  expect(miniCodeImg.value).toBe('DECODEBOOSTSHARE_9002.png')
})

it('loads a code again that did not come, once at a time', async () => {
  const { miniCodeImg, getMiniCodeImage, retryMiniCode, downloads, seeDownloads } = await open()
  services.fail('store', 'api/boost/miniProgramCode', { kind: 'cut' })
  await getMiniCodeImage(9001)
  expect(miniCodeImg.value).toBe('')

  services.heal()
  retryMiniCode()
  retryMiniCode()
  await seeDownloads(1)
  downloads[0].end()
  await vi.waitFor(() => expect(miniCodeImg.value).toBe('DECODEBOOSTSHARE_9001.png'))
  expect(downloads).toHaveLength(1)
})
