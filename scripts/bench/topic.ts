import type { Services } from '../../services/server'
import type { WeChat } from '../../tests/wechat/wechat'
import type { Measure } from './measure'
import { setTimeout as wait } from 'node:timers/promises'
import { CategoryListStyle, TopicStyle } from '../../src/constants/topic'
import { countNodes, limitNodes, limitUpdates } from './measure'

const ID = '399'
const CATEGORIES = 30
const GOODS = 500
export const LONG_TOPIC = { name: `Topic of ${GOODS} goods`, url: `/pages/subpackages/special-topic/index?topic_id=${ID}` }

/** The longest time from the service's answer to the first goods on the screen, in ms. */
const DRAWING_TIME = 500
const SCROLL_STEP = 600
const SETTLING_TIME = 150

export function addLongTopic({ chain: { goods, topics } }: Services) {
  const [example] = topics.all
  const layouts = Object.values(CategoryListStyle)
  const shelf = Array.from({ length: GOODS }, (_, at) => ({ ...goods.all[at % goods.all.length], goods_id: `8${at}`, flash: undefined }))
  const share = GOODS / CATEGORIES
  topics.all.push({
    ...example,
    id: ID,
    style: TopicStyle.VERTICAL_WITH_CATEGORY,
    parts: Array.from({ length: CATEGORIES }, (_, at) => ({
      name: `第${at + 1}组`,
      layout: layouts[at % layouts.length],
      goods: shelf.slice(Math.round(at * share), Math.round((at + 1) * share)),
    })),
  })
}

/** Opens the long topic, and scrolls to its end. */
export async function scrollThroughTopic(phone: WeChat, services: Services): Promise<Measure[]> {
  let answered = 0
  services.fail('store', 'api/topic/index', { kind: 'slow', ms: 0, meanwhile: () => answered = performance.now() }, 1)
  await phone.call('reLaunch', { url: LONG_TOPIC.url })
  const page = phone.page()
  await page.locator('.goods-card').first().waitFor()
  const drawn = performance.now() - answered

  let nodes = 0
  for (let top = 0; top < await phone.window.evaluate(() => document.documentElement.scrollHeight); top += SCROLL_STEP) {
    await phone.window.evaluate(top => scrollTo(0, top), top)
    await wait(SETTLING_TIME)
    nodes = Math.max(nodes, await countNodes(phone))
  }
  await page.locator('.goods-card').last().waitFor()
  const { name } = LONG_TOPIC
  return [
    { name: `${name}: drawn after its data`, value: drawn, limit: DRAWING_TIME, unit: ' ms' },
    limitNodes(`${name} scrolled by`, nodes),
    limitUpdates(`${name} scrolled by`, await phone.takeUpdates()),
  ]
}
