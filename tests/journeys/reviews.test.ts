import type { App } from './app'
import { expect, vi } from 'vitest'
import { journey } from './journey'

const REVIEWS = 'pages/subpackages/change-store/detail/evaluation/index'
const LIST = 'api/store/evaluationlist'

const lastAsked = ({ services }: App) => services.callsTo(LIST).at(-1)?.body
const like = (app: App) => app.page().locator('.like').filter({ visible: true }).first()

const scrollOn = (app: App) => app.scrollList(app.page().locator('.evaluation-item').last(), 'end')

async function readOn(app: App, page: number) {
  await vi.waitFor(async () => {
    await scrollOn(app)
    expect(app.services.callsTo(LIST).map(({ body }) => body)).toContainEqual(expect.objectContaining({ page }))
  }, 15_000)
}

journey('reads on after a page of reviews has failed, up to those without words', async ({ app }) => {
  app.expectErrors(/400/)
  await app.open(`${REVIEWS}?storeId=1001`)
  await app.text('全部 81').waitFor()
  await like(app).waitFor()
  app.services.fail('store', LIST, { kind: 'status', status: 400 })
  await vi.waitFor(async () => {
    await scrollOn(app)
    expect(await app.text('加载失败，点击重试').isVisible()).toBe(true)
  }, 15_000)
  await like(app).waitFor()
  app.services.heal()
  await app.tap('加载失败，点击重试')
  await readOn(app, 3)
  await app.tap('查看25条无文字评价')
  await readOn(app, 5)

  // Another tab begins at its first review.
  await app.tap('最新')
  await vi.waitFor(async () => expect(await app.scrollList(app.page().locator('.evaluation-item').first())).toBe(0), 5000)
})

journey('likes a review, and finds it liked after another tab', async ({ app }) => {
  await app.open()
  await app.logIn()
  await app.open(`${REVIEWS}?storeId=1002`)
  await app.tap('最新')
  await vi.waitFor(() => expect(lastAsked(app)).toMatchObject({ order: 3 }), 5000)
  await expect.poll(() => like(app).textContent()).toBe('0')
  await like(app).click()
  await expect.poll(() => like(app).textContent()).toBe('1')
  await vi.waitFor(() => expect(app.services.callsTo('api/evaluation/like')).toHaveLength(1), 5000)
  await app.tap('全部 12')
  await vi.waitFor(() => expect(lastAsked(app)).toMatchObject({ order: 1 }), 5000)
  await expect.poll(() => like(app).textContent()).toBe('1')
})
