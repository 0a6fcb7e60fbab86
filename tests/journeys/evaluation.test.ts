import type { App } from './app'
import { expect } from 'vitest'
import { journey } from './journey'

const CENTRE = 'pages/subpackages/evaluation/index'
const GOODS_REVIEWS = 'pages/products/detail/evaluation/index'

async function openAsMember(app: App, page: string) {
  await app.open()
  await app.logIn()
  await app.seeBadge('购物车', 2)
  await app.open(page)
}

function addPictures(app: App) {
  return app.pickPictures(async () => {
    await app.tap('添加图片')
    await app.tap('从相册选择')
  })
}

const pictures = (app: App) => app.page().locator('.tile:visible:not(.add)')
const stars = (app: App, place = 0) => app.page().locator('.score:visible').nth(place).locator('.star')

journey('writes a review with four pictures, although one does not arrive at first', async ({ app }) => {
  app.expectErrors(/上传失败/, /500/)
  await openAsMember(app, CENTRE)
  await app.text('去评价').first().waitFor()
  await app.screenshot('evaluation-pending')
  await app.tap('去评价')
  await stars(app).nth(4).click()
  await app.tap('味道好')
  await app.page().locator('textarea:visible').fill('  今晚清炒，很甜。 ')

  app.services.fail('upload', '', { kind: 'status', status: 500 }, 1)
  await addPictures(app)
  await app.seeToast('上传失败')
  await expect.poll(() => pictures(app).count()).toBe(3)
  await app.screenshot('evaluation-write')
  // The album brings up to six together, the last one a second time.
  await addPictures(app)
  await expect.poll(() => pictures(app).count()).toBe(6)
  await app.page().locator('.delete:visible').last().click()
  await app.page().locator('.delete:visible').last().click()
  await app.tap('提交评价')

  await app.seePage(CENTRE)
  await app.text('今晚清炒，很甜。').waitFor()
  await app.screenshot('evaluation-rated')
  const [{ goods_id, h6_uuid }] = app.services.chain.goods.all
  expect(app.services.callsTo('api/evaluation/add').map(({ body }) => body)).toMatchObject([{
    goods_evaluation: [{ goods_id, star_num: 5, content: '今晚清炒，很甜。', pre_evaluation: ['味道好'], pic_url: { length: 4 } }],
  }])

  await app.open(`${GOODS_REVIEWS}?uuid=${h6_uuid}`)
  await app.tap('最新')
  await app.text('今晚清炒，很甜。').waitFor()
  await app.screenshot('goods-reviews')
})
