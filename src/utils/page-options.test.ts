import { expect, it, vi } from 'vitest'
import { createHost, fire, mountHook } from '../../tests/host'

const values = {
  blank: 'a b',
  plus: '1+1',
  marks: 'x?y=1&z#top',
  percent: '100% %20',
  text: '禾岚食品',
  json: JSON.stringify({ ids: [1, 2], note: '"a"=b/c' }),
  link: 'https://site.test/#/pages/a?x=%E7%A6%BE&y=1+1',
}

async function readOn(platform: string, query: object) {
  vi.stubEnv('UNI_PLATFORM', platform)
  vi.resetModules()
  const { usePageOptions } = await import('./page-options')
  const { result } = await mountHook(usePageOptions)
  await fire('load', query)
  return result
}

/** Returns the query as a page gets it on phones: with the values as they are in the URL, still encoded. */
const rawQuery = (url: string) => Object.fromEntries(url.split('?')[1].split('&').map(pair => pair.split('=')))

it('hands every text on unchanged, in all builds', async () => {
  const { pageUrl } = await import('./page-options')
  const url = pageUrl('/pages/common/webview', { ...values, count: 3, missing: undefined, none: null })
  const expected = { ...values, count: '3' }

  const { pages } = createHost({ page: url.slice(1) })
  expect(await readOn('h5', pages.stack[0].options)).toEqual(expected)
  expect(await readOn('app', rawQuery(url))).toEqual(expected)
  expect(await readOn('mp-weixin', rawQuery(url))).toEqual(expected)
})

it('keeps what a foreign link broke', async () => {
  expect(await readOn('mp-weixin', { title: '50% off', note: 'a+b' })).toEqual({ title: '50% off', note: 'a b' })
})
