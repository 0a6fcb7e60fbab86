import { fileURLToPath } from 'node:url'
import { expect } from 'vitest'
import { journey } from '../journeys/journey'

const MAP = 'pages/subpackages/address-manage/map/index'
const PROVIDER = fileURLToPath(new URL('map-provider.js', import.meta.url))

journey('finds the places under the pin of the map, also in another city and back at the phone\'s own place', async ({ app }) => {
  await app.screen.route('https://map.qq.com/**', route => route.fulfill({ path: PROVIDER }))
  await app.open(MAP)
  const nearest = () => app.page().locator('.border-b-solid:visible .txt-ellipsis').first().textContent()
  await app.text('离您的定位位置最接近').waitFor()
  const before = await nearest()
  await app.page().locator('body').evaluate(() => Reflect.get(globalThis, 'map').dragBy(0.01))
  await expect.poll(nearest).not.toBe(before)

  await app.tap('厦门市')
  await app.page().locator('input:visible').fill('quanz')
  await app.tap('泉州市')
  await app.seePage(MAP)
  await app.text(/^福建省泉州市/).first().waitFor()
  await app.page().locator('.locate').click()
  await expect.poll(nearest).toBe(before)
})
