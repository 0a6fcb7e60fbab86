import { expect, it, vi } from 'vitest'
import { BUILT_IN_ORIGIN } from '../journeys/built-in-origin'
import { onPhone } from './on-phone'
import { allPages, packageSizes } from './package'

/** Of pages that need it. */
const QUERIES: Record<string, string> = {
  'pages/common/webview': `?url=${encodeURIComponent(`${BUILT_IN_ORIGIN}/services/site`)}`,
  'pages/rank/detail/index': '?rank_id=9002',
  'pages/subpackages/login/input-code/index': '?mobile=13800000001&type=1',
  'pages/self-authorize/index': '?scene=DECODE_MACHINE',
}

function queryOf(page: string) {
  return QUERIES[page] ?? (page.startsWith('pages/subpackages/change-store/') ? '?storeId=1001' : '')
}

onPhone('opens every page', async ({ app, phone }) => {
  for (const page of allPages()) {
    await phone.call('reLaunch', { url: `/${page}${queryOf(page)}` })
    await app.seePage(page)
    await vi.waitFor(async () => expect(await app.page().locator('text, img, iframe, map').count(), page).toBeGreaterThan(0), 5000)
    expect(app.problems(), page).toEqual([])
  }
})

it('keeps each package below WeChat\'s two megabytes', () => {
  for (const [name, size] of Object.entries(packageSizes()))
    expect(size, name || 'main package').toBeLessThan(2 * 1024 * 1024)
})
