import type { Services } from '../../services/server'
import type { WeChat } from '../../tests/wechat/wechat'
import type { Measure } from './measure'
import { setTimeout as wait } from 'node:timers/promises'
import { dragGoods, scrollGoods, scrollToEnd } from '../../tests/journeys/goods-list'
import { countNodes, limitNodes, limitUpdates } from './measure'

const GOODS = 300
/** How far to scroll until goods are drawn both above and below the screen, in half screens. */
const STEPS_TO_MIDDLE = 6
const SETTLING_TIME = 500

/** Scrolls through the first category's subcategories, one of them very long, and drags on from each to the next. */
export async function scrollThroughCategories(phone: WeChat, { chain: { goods } }: Services): Promise<Measure[]> {
  const [first] = goods.all
  goods.all.push(...Array.from({ length: GOODS }, (_, at) => ({ ...first, goods_id: `9${at}` })))
  await phone.call('reLaunch', { url: '/pages/products/index' })
  const page = phone.page()
  await page.getByText('点击收起').tap()

  const [{ children }] = goods.categories
  let gaps = 0
  let nodes = 0
  for (const { category_id } of children) {
    const [example] = goods.all.filter(one => one.category_id === category_id && one.stock)
    await page.locator('.goods-card', { hasText: example.name }).first().waitFor()
    for (let step = 0; step < STEPS_TO_MIDDLE; step++)
      await scrollGoods(page)
    await wait(SETTLING_TIME)
    nodes = Math.max(nodes, await countNodes(phone))
    gaps += await scrollToEnd(page)
    await dragGoods(page, 600, 350)
  }
  const screen = `${GOODS} goods scrolled by`
  return [
    { name: `${screen}: screens without goods`, value: gaps, limit: 0 },
    limitNodes(screen, nodes),
    limitUpdates(screen, await phone.takeUpdates()),
  ]
}
