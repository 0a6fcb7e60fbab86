import { expect } from 'vitest'
import { journey } from './journey'

journey('puts all that a recipe needs into the cart', async ({ app }) => {
  await app.open()
  await app.logIn()
  await app.seeBadge('购物车', 2)
  await app.tap('一周菜谱')
  await app.text('展开菜谱').waitFor()
  await app.tap('一键加购')
  await app.seeToast('食材加购成功')
  const { chain } = app.services
  const names = chain.members.all[0].cart.map(({ goods_id }) => chain.goods.byId(goods_id)?.name)
  expect(names.slice(2)).toEqual(['沙瓤西红柿 500g', '谷物鲜鸡蛋 10枚', '小葱 50g'])
  await app.back()
  await app.seeBadge('购物车', 5)
})
