import type { Route } from 'playwright-core'
import type { App } from './app'
import { journey } from './journey'

const COVER = 'https://pictures.example/cover.png'

async function getRedPacket(app: App, pictures: string | RegExp, answer: (route: Route) => unknown) {
  const coupon = [{ coupon_id: 1, name: '满减券', coupon_type: 1, amount: 5, use_amount: 39, end_date: '2030-01-01' }]
  app.services.fail('store', 'api/redpacket/coupon', { kind: 'answer', data: { coupon, config: { open_screen_img: COVER } } }, 1)
  await app.open()
  // Added after the pretended phone's own routes, because the browser uses the last one that matches.
  await app.screen.route(pictures, answer)
  await app.logIn()
}

journey('shows the coupons of a red packet whose cover fails to load', async ({ app }) => {
  app.expectErrors(/cover\.png/)
  await getRedPacket(app, COVER, route => route.abort())
  await app.tap('开心收下')
})

journey('leaves a red packet whose pictures never come', async ({ app }) => {
  await getRedPacket(app, /cover\.png|i_pop_close\.png/, () => {})
  await app.page().locator('.qor-m-icon-close_popup').click()
  await app.page().locator('.popup-layer').waitFor({ state: 'hidden' })
})
