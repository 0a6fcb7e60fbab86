import { expect } from 'vitest'
import { journey, journeyExcept } from './journey'
import { keepLogin } from './keep-login'

const PAGE = 'pages/products/detail/index'

journey('sends a card with a drawn picture of the goods to friends', async ({ app }) => {
  await app.open(`${PAGE}?id=114011&storeId=1001&businessTypeFilter=0`)
  await app.text('红颜草莓 300g').waitFor()
  await app.page().locator('.share').click()
  // Distinguishes the drawn picture from the goods' plain one, which is square and is sent if drawing fails.
  const shape = () => app.sharedPicture().evaluate(({ naturalWidth, naturalHeight }: HTMLImageElement) => naturalWidth / naturalHeight)
  await expect.poll(shape).toBeCloseTo(5 / 4)
  await app.screenshot('goods card')
})

journey('leads through what is told of a goods, to its certificates', async ({ app }) => {
  await app.open(`${PAGE}?id=161071&storeId=1001&businessTypeFilter=0`)
  await app.text('营养/配料').click()
  await app.text('3/3').waitFor()
  await app.text(/商品评价/).waitFor()
  await app.scrollTo(20)
  await app.tap('评价')
  await expect.poll(() => app.page().locator('.bar .current').textContent()).toBe('评价')
  await app.scrollTo(0)
  await app.page().locator('.certificate').click()
  await app.page().frameLocator('iframe').getByAltText('合格证明').first().waitFor()
})

const REAL_TIME = 'its clock can\'t be put forward'

journeyExcept({ 'phone': REAL_TIME, 'mini-program': REAL_TIME })('lays the reminder of a coupon over the header of a scrolled page', async ({ app }) => {
  keepLogin(app, app.services.chain.members.all.find(({ coupons }) => coupons.some(({ isForNewcomer }) => isForNewcomer))!)
  await app.screen.clock.install()
  await app.open(`${PAGE}?id=161071&storeId=1001&businessTypeFilter=0`)
  await app.text(/商品评价/).waitFor()
  await app.scrollTo(700)
  await app.screen.clock.fastForward(30_000)
  await app.text('优惠券使用提示').waitFor()
  await app.page().locator('.top-tip .icon-close').click()
  await app.text('优惠券使用提示').waitFor({ state: 'detached' })
})

const SAME_LAYER = 'the film lies in the page'

journeyExcept({ 'preview': SAME_LAYER, 'mini-program': SAME_LAYER })('plays a film only where it hides nothing', async ({ app }) => {
  await app.open()
  await app.logIn()
  await app.seeBadge('购物车', 2)
  await app.open(`${PAGE}?id=${app.services.chain.goods.byName('梭子蟹 1只约250g')?.goods_id}&storeId=1001&businessTypeFilter=0`)
  const film = app.page().locator('video')
  await film.waitFor()
  await app.page().locator('.share').click()
  await app.text(/谢谢分享/).waitFor()
  await film.waitFor({ state: 'hidden' })
  await film.waitFor()
  await app.scrollTo(150)
  await film.waitFor({ state: 'hidden' })
  await app.page().locator('.icon-back').click()
  await app.seePage('pages/index/index')
})
