import type { App } from './app'
import { expect } from 'vitest'
import { journey } from './journey'

const FINDER = 'pages/subpackages/change-store/index'

/** Opens so many new stores around the first one. */
function addStores({ services: { chain: { stores: { all } } } }: App, count: number) {
  const [first] = all
  all.push(...Array.from({ length: count }, (_, at) => ({
    ...first,
    store_id: String(7001 + at),
    name: `禾岚社区${at + 1}店`,
    latitude: first.latitude + (at % 20 + 1) / 500,
    longitude: first.longitude + (Math.floor(at / 20) + 1) / 500,
  })))
}

const cards = (app: App) => app.page().locator('.row:visible')

journey('finds another store among two hundred', async ({ app }) => {
  // The phone has no map provider here.
  app.expectErrors(/map/i)
  addStores(app, 200)
  await app.open()
  await app.openTab('分类')
  await app.page().locator('.store:visible', { hasText: '禾岚会展店' }).click()
  await app.seePage(FINDER)
  await app.text('禾岚会展店').first().waitFor()
  expect(await cards(app).count()).toBeLessThan(40)
  await app.screenshot('store-finder')

  await app.page().locator('input:visible').fill('社区20')
  await app.text('禾岚社区1店').waitFor({ state: 'detached' })
  await app.tap('门店距离')
  await app.tap('禾岚社区200店')
  await app.seePage('pages/products/index')
  await app.text(/^禾岚社区2/).first().waitFor()
})
