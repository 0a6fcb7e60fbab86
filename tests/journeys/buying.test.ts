import type { App } from './app'
import { expect, vi } from 'vitest'
import { journey } from './journey'

/** Scrolls down to the home tab's recommended goods. Tries again until the tab has loaded enough to be that long. */
async function scrollToGoods(app: App) {
  await vi.waitFor(async () => {
    await app.scrollTo(0)
    await app.scrollTo(1200)
    // Cards are drawn once the screen comes near them.
    await app.text(/^人气热卖榜第/).first().waitFor({ timeout: 2000 })
  }, 15_000)
}

/** Opens a ranking from a recommended goods on the home tab, whose card names its place in that ranking. */
async function openRanking(app: App) {
  await scrollToGoods(app)
  await app.tap(/^人气热卖榜第/)
  await app.text('更多').waitFor()
}

const card = (app: App, name: string) => app.page().locator('.goods-card', { hasText: name }).filter({ visible: true }).first()
const plus = (app: App, name: string) => card(app, name).locator('.tap').last()
const minus = (app: App, name: string) => card(app, name).locator('.tap').first()

/** The cart in the services: for each goods its name, its number of pieces, and the chosen preparation and time. */
function cartOf({ services: { chain } }: App) {
  return chain.members.all[0].cart.map(({ goods_id, num, properties, slot }) =>
    ({ name: chain.goods.byId(goods_id)!.name, num, properties, slot }))
}

async function seeInCart(app: App, ...lines: object[]) {
  await vi.waitFor(() => expect(cartOf(app).slice(2)).toMatchObject(lines), 5000)
  await seeSameCounts(app)
}

/** Waits until each card, on the pages below too, shows as many pieces as the services' cart holds. */
async function seeSameCounts(app: App) {
  await vi.waitFor(async () => {
    const cards = (await Promise.all(app.pages().map(page => page.locator('.goods-card').evaluateAll(all => all.map(one =>
      ({ text: one.textContent ?? '', count: one.querySelector('.count, .badge')?.textContent?.trim() ?? '0' })))))).flat()
    const counts = cartOf(app)
    const wrong = cards.filter(({ text, count }) => count !== String(counts.find(({ name }) => text.includes(name))?.num ?? 0))
    expect(cards).not.toEqual([])
    expect(wrong).toEqual([])
  }, 5000)
}

journey('buys from rankings and takes it out again; the badge and every list agree with the cart', async ({ app }) => {
  await app.open()
  await app.logIn()
  await app.seeBadge('购物车', 2)
  await openRanking(app)
  await plus(app, '西兰花').click()
  await seeInCart(app, { name: '西兰花 350g', num: 1 })

  await plus(app, '三黄鸡').click()
  await app.tap('斩小块')
  await app.tap('加入购物车')
  await seeInCart(app, { name: '西兰花 350g' }, { name: '三黄鸡 1只约1kg', num: 1, properties: [13, 21] })

  await card(app, '梭子蟹').getByText('选时间').click()
  await app.tap('15:00-18:00')
  await app.tap('加入购物车')
  const crab = { name: '梭子蟹 1只约250g', num: 1, slot: { period: '15:00-18:00' } }
  await seeInCart(app, { name: '西兰花 350g' }, { name: '三黄鸡 1只约1kg' }, crab)

  await app.tap('更多榜单')
  await app.text('海鲜尝鲜榜').waitFor()
  await app.screenshot('rankings')
  await seeSameCounts(app)
  await app.tap('更多')
  await app.tap('榜单')
  await app.text('海鲜尝鲜榜').waitFor()
  await app.back()
  await app.back()
  await app.seeBadge('购物车', 5)

  await openRanking(app)
  await minus(app, '西兰花').click()
  await seeInCart(app, { name: '三黄鸡 1只约1kg' }, crab)
  await minus(app, '三黄鸡').click()
  await seeInCart(app, crab)
  await minus(app, '梭子蟹').click()
  await seeInCart(app)
  await app.back()
  await app.seeBadge('购物车', 2)
})

journey('puts in what the shopper chose, however slow the network and hasty the taps', async ({ app }) => {
  const { services } = app
  await app.open()
  await app.logIn()
  await openRanking(app)

  services.fail('store', 'api/cart/addgoods', { kind: 'slow', ms: 800 })
  await plus(app, '西兰花').dblclick()
  await seeInCart(app, { name: '西兰花 350g', num: 1 })

  // The options of the first goods arrive while the sheet shows the second one.
  services.fail('store', 'api/goods/specs', { kind: 'slow', ms: 2000 }, 1)
  await plus(app, '三黄鸡').click()
  await app.page().locator('.icon-close').filter({ visible: true }).click()
  await card(app, '每日鲜牛奶').getByText('选规格').click()
  await app.text('250ml').waitFor()
  await app.screen.waitForTimeout(2000)
  await app.text('加入购物车').dblclick()
  await seeInCart(app, { name: '西兰花 350g', num: 1 }, { name: '每日鲜牛奶 950ml', num: 1 })
  expect(services.callsTo('api/cart/addgoods')).toHaveLength(2)

  app.expectErrors(/获取商品规格失败/)
  services.fail('store', 'api/goods/specs', { kind: 'refusal', errno: '1', errmsg: '请稍后再试' }, 1)
  await card(app, '北海道吐司').getByText('选规格').click()
  await app.tap('加载失败，点击重试')
  const batches = app.page().locator('.tile')
  await batches.last().waitFor()
  services.fail('store', 'api/goods/specs', { kind: 'slow', ms: 5000 }, 1)
  await batches.last().click()
  await batches.first().click({ timeout: 3000 })
  await app.tap('加入购物车')
  await seeInCart(app, { name: '西兰花 350g' }, { name: '每日鲜牛奶 950ml' }, { name: '北海道吐司 400g', num: 1 })
})

journey('records a recommended goods once, however often it scrolls by', async ({ app }) => {
  await app.open()
  await app.logIn()
  await app.seeBadge('购物车', 2)
  await scrollToGoods(app)
  await app.scrollTo(500)
  await card(app, '库尔勒香梨').waitFor()
  // Scrolls so far down that the first cards are removed, and back again.
  for (const top of [500, 3000, 0, 3000, 0]) {
    await app.scrollTo(top)
    await app.screen.waitForTimeout(500)
  }
  const events = () => app.services.chain.trackedEvents
  const countPages = () => events().filter(({ type }) => type === '$MPPageShow').length
  const pages = countPages()
  await openRanking(app)

  // When the services know of the next page, they also know of all events before it.
  await expect.poll(countPages).toBeGreaterThan(pages)
  // Leaves out the guest's events, because the goods may also have been on screen before the login.
  const views = events().filter(({ type, uid }) => type === 'mp_zava_goods_card_imp' && uid === app.services.chain.members.all[0].uid)
  expect(views.filter(({ sku_name }) => String(sku_name).includes('库尔勒香梨'))).toHaveLength(1)
})
