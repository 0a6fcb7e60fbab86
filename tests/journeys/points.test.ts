import { journey } from './journey'

journey('takes goods for points and finds them among the own exchanges and in the cart', async ({ app }) => {
  await app.open()
  await app.logIn()
  await app.seePage('pages/index/index')
  await app.open('pages/subpackages/credit-shop/index')
  await app.tap('兑换')
  await app.tap('确认')
  await app.tap('我的兑换(1)')
  await app.text('兑换数量：1').waitFor()

  await app.text('去购物车结算').last().click()
  await app.seePage('pages/cart/index')
  await app.text('原木抽纸 6包').waitFor()
  await app.text(/^300积分/).waitFor()
})
