import { journey } from './journey'

journey('takes goods for points, one more from the own exchanges, and finds them in the cart', async ({ app }) => {
  await app.open()
  await app.logIn()
  await app.seePage('pages/index/index')
  await app.open('pages/subpackages/credit-shop/index')
  await app.tap('兑换')
  await app.tap('确认')
  await app.tap('我的兑换(1)')
  await app.text('兑换数量：1').waitFor()
  await app.page().locator('.icon-add_v2:visible').last().click()
  await app.text('确认使用300积分兑换吗?').waitFor()
  await app.tap('确认')
  await app.text('兑换数量：2').waitFor()

  await app.text('去购物车结算').last().click()
  await app.seePage('pages/cart/index')
  await app.text('原木抽纸 6包').waitFor()
  await app.text(/^300积分/).waitFor()
})
