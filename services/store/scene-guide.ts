/*
 * Leads a customer from an occasion to its categories, from a category to topics, and from a topic
 * to goods. Scenes, categories and topics come from fixed data; only the last step looks at the
 * chain's goods and at what is sold to the viewer. The ids handed out by one step are what the
 * next one expects.
 */
import type { CallContext, Calls } from '../core'
import type { SceneTopic } from '../data/scene-guide'
import type { ViewFields } from './viewer'
import { fileUrl, Refusal } from '../core'
import { SCENES_OF_EATING } from '../data/home'
import { categoriesOf, SCENE_GROUNDS, SCENE_TOPICS } from '../data/scene-guide'
import { goodsRecord } from './goods-record'
import { isSold, viewerOf } from './viewer'

/** Shopping by occasion. */
export const sceneGuideCalls: Calls = {
  'api/scence/category': getCategories,
  'api/scence/topic': getTopics,
  'api/scence/goods': getTopicGoods,
}

interface IdFields extends ViewFields { id: number | string }

function getCategories({ id }: IdFields, { headers }: CallContext) {
  // The scenes are the same whatever the id; it only selects the categories.
  return {
    depth_one: SCENES_OF_EATING.map(([scene, name]) => ({
      id: scene,
      name,
      image: fileUrl(headers, `xcx/home/${scene}.png`),
      bg_colour: SCENE_GROUNDS[scene],
      banner_url: fileUrl(headers, `xcx/scence/banner-${scene}.png`),
    })),
    category: categoriesOf(String(id)),
  }
}

function getTopics({ id }: IdFields, { headers }: CallContext) {
  // A category's id begins with the three digits of its scene. The rest is the same in all scenes.
  const place = String(id).slice(3)
  // Only a topic with icons gets a picture address; the others get an empty one.
  const record = ({ id, name, desc, price, icons }: SceneTopic) => ({
    topic_id: id,
    name,
    topic_desc: desc,
    menu_price: price,
    top_pic_url: icons.length ? fileUrl(headers, `xcx/scence/${id}.png`) : '',
  })
  // Topics are matched by place alone, so the same place in another scene shows the same topics:
  // 101205 and 102205 both look for 205.
  const topics = SCENE_TOPICS.filter(({ places }) => places.includes(place))
  return {
    recommand_topic: topics.filter(({ isExtra }) => !isExtra).map(record),
    more_recommand_topic: topics.filter(({ isExtra }) => isExtra).map(record),
  }
}

interface TopicFields extends ViewFields { topic_id: number | string, tag?: string }

function getTopicGoods({ topic_id, tag, ...fields }: TopicFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const topic = SCENE_TOPICS.find(({ id }) => id === String(topic_id))
  if (!topic)
    throw new Refusal('专题已下架')
  const { tags = {}, groups } = topic
  // Without a tag all goods pass. A tag that the topic doesn't have matches none.
  const isShown = (name: string) => !tag || tags[tag]?.includes(name)
  // Groups are numbered before the empty ones are dropped below, so an id stays with its group: if
  // the first of three is empty, 2 and 3 remain.
  const goods = Object.entries(groups).map(([name, wanted], at) => ({
    id: at + 1,
    name,
    goods: Object.entries(wanted).flatMap(([goodsName, count]) => {
      const found = context.chain.goods.byName(goodsName)
      // Goods may be named in a topic yet be unknown to this chain or not sold to this viewer; the
      // empty array makes flatMap skip them.
      if (!found || !isShown(goodsName) || !isSold(found, viewer))
        return []
      const record = goodsRecord(found, viewer)
      // What can still be added is the stock less what is in the cart: 10 in stock with 3 in the
      // cart leaves 7. A count of 0 lists the goods without recommending them.
      return {
        ...record,
        goods_quantity: { cart_num: record.cart_num, is_lack: record.is_lack, goods_quantity: found.stock - record.cart_num },
        is_recommend: count ? 1 : 0,
        recommend_count: count,
      }
    }),
  }))
  // The tags are listed in full whichever one is chosen, so the customer can switch.
  return { goods: goods.filter(({ goods }) => goods.length), tag_list: Object.keys(tags) }
}
