/*
 * Answers one tab of the home with a single list that mixes goods records and special cards. The
 * tab's departments narrow the recommended goods, which become records for the viewer, and then
 * the cards are inserted between them.
 */
import type { CallContext, Calls } from '../core'
import type { Goods } from '../data/goods'
import type { ViewFields } from './viewer'
import { fileUrl, Refusal } from '../core'
import { BANNERS, TABS } from '../data/home'
import { recommendedGoods } from './goods'
import { goodsRecord } from './goods-record'
import { isSold, viewerOf } from './viewer'
import { oftenBoughtGoods } from './wishes'

export const topicCalls: Calls = {
  'api/store/getindexcategory': getRecommendations,
}

enum Card {
  Topic = 2,
  Ranking = 3,
  OftenBought = 4,
}

/** The id of each banner's topic. */
const TOPICS_OF_BANNERS = ['301', '305', '303']
/**
 * Counts goods only: the first tab can have 63 entries with its three cards, other tabs 61.
 */
const MOST_GOODS = 60
const GOODS_OF_CARD = 3

/** The goods of a tab, with a few cards of another kind among them. */
function getRecommendations({ topic_category_id, ...fields }: ViewFields & { topic_category_id: string }, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const { chain, headers } = context
  const tab = TABS.find(one => one.topic_category_id === String(topic_category_id))
  if (!tab)
    throw new Refusal('该分类已下线')

  const records = (goods: Goods[]) => goods.filter(one => isSold(one, viewer)).map(one => goodsRecord(one, viewer))
  // Tabs name their departments, but goods refer to them by id. If no category matches, the tab
  // shows goods of all departments.
  const departments = chain.goods.categories.filter(({ name }) => tab.departments.includes(name)).map(one => one.category_id)
  const goods = recommendedGoods(viewer).filter(one => !departments.length || departments.includes(one.parent_id))
  const cards: object[] = records(goods.slice(0, MOST_GOODS))
  // Goods not sold to the viewer are dropped before the cut, so they take none of the three
  // places.
  const bought = records(oftenBoughtGoods(viewer)).slice(0, GOODS_OF_CARD)
  const ranking = chain.rankings.all[tab.ranking]
  const ranked = records(ranking.goods).slice(0, GOODS_OF_CARD)
  // Cards go in from back to front, so an earlier insertion doesn't shift a later index. With all
  // three and enough goods, they end up at 1, 5 and 9.
  if (bought.length && tab === TABS[0])
    cards.splice(7, 0, { topic_card_type: Card.OftenBought, goods_list: bought })
  if (ranked.length)
    cards.splice(4, 0, { topic_card_type: Card.Ranking, rank_id: ranking.id, rank_config: { page_title: ranking.title, desc: ranking.desc }, rank_goods_list: ranked })
  if (tab === TABS[0])
    cards.splice(1, 0, { topic_card_type: Card.Topic, topic_list: BANNERS.map(({ id }, at) => ({ topic_id: TOPICS_OF_BANNERS[at], pic_url: fileUrl(headers, `xcx/home/topic-${id}.png`) })) })
  return cards
}
