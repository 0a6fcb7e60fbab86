import type { Locator } from 'playwright-core'
import type { App } from './app'
import { setTimeout as pause } from 'node:timers/promises'
import { expect, vi } from 'vitest'
import { journey } from './journey'

const DETAIL = 'pages/products/detail/index'
/** Below all that a page tells first. */
const SCREENS_DOWN = 2000
const MUSHROOMS = '鲜香菇 250g'

const card = (app: App, name: string) => app.page().locator('.goods-card', { hasText: name }).filter({ visible: true }).first()
const footer = (app: App) => app.page().locator('.footer-bar')

/** Opens the goods of a card and sees its name and the pieces that the cart holds of it. */
async function openGoods(app: App, name: string, pieces: number) {
  await card(app, name).getByText(name).click()
  await app.seePage(DETAIL)
  await app.text(name).first().waitFor()
  await seePieces(app, pieces)
}

async function seePieces(app: App, pieces: number) {
  if (pieces)
    await seeCount(footer(app), pieces)
  else
    await footer(app).getByText('加入购物车').waitFor()
}

/** The count of a stepper, which is a field where it can be typed. */
async function seeCount(stepper: Locator, pieces: number) {
  await vi.waitFor(async () => {
    const shown = await stepper.locator('.count').evaluate((count) => {
      const field = count.matches('input') ? count : count.querySelector('input')
      return (field as HTMLInputElement | null)?.value ?? count.textContent
    })
    expect(shown?.trim()).toBe(String(pieces))
  }, 10_000)
}

/** Whatever stands first among the recommended goods: its page opens above this one, and leads back. */
async function openFirstCard(app: App, pages: number) {
  const cards = app.page().locator('.goods-card').filter({ visible: true })
  // The page grows while it loads.
  await vi.waitFor(async () => {
    await app.scrollTo(SCREENS_DOWN)
    expect(await cards.count()).toBeGreaterThan(0)
  }, { timeout: 15_000, interval: 500 })
  await cards.first().click({ position: { x: 40, y: 40 } })
  await vi.waitFor(async () => expect(await app.stack()).toHaveLength(pages), 10_000)
  await app.seePage(DETAIL)
  await app.text('价格说明').waitFor()
  await app.back()
  await vi.waitFor(async () => expect(await app.stack()).toHaveLength(pages - 1), 10_000)
}

journey('opens a goods from every list and buys it there; all lists agree', async ({ app }) => {
  const { services } = app
  await app.open()
  await app.logIn()
  await app.seeBadge('购物车', 2)

  await app.openTab('分类')
  await app.tap('点击收起')
  await app.tap('菌菇')
  await card(app, MUSHROOMS).waitFor()
  services.fail('store', 'api/goods/detail', { kind: 'slow', ms: 4000 }, 1)
  await card(app, MUSHROOMS).getByText(MUSHROOMS).click()
  await app.seePage(DETAIL)
  // What the list knew is there before the answer.
  await app.text(MUSHROOMS).first().waitFor({ timeout: 3000 })
  await app.text('6.8').first().waitFor({ timeout: 1000 })
  await app.screenshot('goods-from-list')
  await app.text('价格说明').waitFor()
  await app.screenshot('goods')
  await openFirstCard(app, 3)
  await app.text(MUSHROOMS).first().waitFor()
  await footer(app).getByText('加入购物车').click()
  await seePieces(app, 1)
  await app.back()
  await seeCount(card(app, MUSHROOMS), 1)
  await app.seeBadge('购物车', 3)

  const ranking = services.chain.rankings.placeOf(services.chain.goods.byName(MUSHROOMS)!)!.ranking
  const lists = [
    `pages/rank/detail/index?rank_id=${ranking.id}`,
    `pages/search/search-result?keywords=${encodeURIComponent('鲜香菇')}`,
  ]
  for (const [before, list] of lists.entries()) {
    await app.open(list)
    await openGoods(app, MUSHROOMS, before + 1)
    await footer(app).locator('.step').last().click()
    await seePieces(app, before + 2)
    await app.back()
    await seeCount(card(app, MUSHROOMS), before + 2)
  }

  await app.open()
  await openFirstCard(app, 2)
  await app.openTab('购物车')
  await openGoods(app, MUSHROOMS, 3)
  await footer(app).locator('.step').first().click()
  await seePieces(app, 2)
  await app.back()
  await seeCount(card(app, MUSHROOMS), 2)
}, 120_000)

journey('types how many pieces are wanted; more than there are cannot be had', async ({ app }) => {
  const { chain } = app.services
  const { goods_id, stock } = chain.goods.byName(MUSHROOMS)!
  await app.open()
  await app.logIn()
  await app.seeBadge('购物车', 2)
  await app.open(`${DETAIL}?id=${goods_id}`)
  await footer(app).getByText('加入购物车').click()
  const field = footer(app).locator('input')
  for (const [typed, pieces] of [['3', 3], ['0', 3], ['500', stock]] as const) {
    await field.fill(typed)
    // The page host tells of what is typed up to 100 ms later.
    await pause(200)
    await field.blur()
    await seePieces(app, pieces)
    await vi.waitFor(() => expect(chain.members.all[0].cart.find(line => line.goods_id === goods_id)?.num).toBe(pieces), 5000)
  }
})
