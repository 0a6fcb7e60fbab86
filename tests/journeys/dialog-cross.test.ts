import { journey } from './journey'

journey('leaves a dialog whose only button, the picture of a cross, never comes', async ({ app }) => {
  app.services.fail('store', 'api/order/deliveryexpress', { kind: 'answer', data: [{ express_no: 'SF1', detail: [] }] })
  await app.open()
  await app.logIn()
  await app.text('为你推荐').waitFor()
  await app.screen.route(/i_pop_close\.png/, () => {})

  await app.open('pages/subpackages/order/logistics?orderId=20260104')
  await app.tap('快递单号1：SF1')
  await app.page().locator('.close-picture .qor-m-icon-close_popup').click()
  await app.text('物流单号1').waitFor({ state: 'hidden' })
})
