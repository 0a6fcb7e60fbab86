import { journey } from './journey'

journey('x', async ({ app }) => {
  await app.open('pages/products/detail/index?id=114011&storeId=1001&businessTypeFilter=0')
  await app.text('红颜草莓 300g').waitFor()
  await new Promise(resolve => setTimeout(resolve, 1500))
  await app.screenshot('goods')
  await app.page().locator('.share').click()
  await new Promise(resolve => setTimeout(resolve, 3000))
  await app.screenshot('goods-share')
})
