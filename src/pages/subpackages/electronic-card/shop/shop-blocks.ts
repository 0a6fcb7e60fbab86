import type { ElectronicCardCategory, ElectronicCardListGoods, ElectronicCardTopic } from '@/api/gift-cards'
import { CategoryListStyle, TopicStyle } from '@/constants/topic'
import { getBannerImage } from '@/utils/format'
import { listOf } from '@/utils/request/answer'

const { HORIZONTAL_WITH_CATEGORY, VERTICAL_WITH_CATEGORY, HELAN_LOVE_SPECIAL, WITH_CATEGORY } = TopicStyle

/** Whether a `TopicStyle` has pictures in place of the categories' titles, and one at the end of the page. */
export const hasPictures = (style: string) => style === HELAN_LOVE_SPECIAL || style === WITH_CATEGORY

/** Joins two columns row by row, because the page divides the list into two columns again. */
function joinColumns(left: ElectronicCardListGoods[], right: ElectronicCardListGoods[]) {
  return Array.from({ length: Math.max(left.length, right.length) }, (_, row) => [left[row] ?? [], right[row] ?? []].flat()).flat()
}

function listGoods({ list, left_list, right_list }: ElectronicCardCategory, topicStyle: string) {
  const inColumns = topicStyle === VERTICAL_WITH_CATEGORY ? joinColumns(listOf(left_list), listOf(right_list)) : []
  return inColumns.length ? inColumns : listOf(list)
}

function getLayoutStyle(style: string, topicStyle: string) {
  if (!style)
    return topicStyle === HORIZONTAL_WITH_CATEGORY ? CategoryListStyle.HORIZONTAL : CategoryListStyle.VERTICAL_TWO_COLUMNS
  return style === CategoryListStyle.DEFAULT && topicStyle !== VERTICAL_WITH_CATEGORY ? CategoryListStyle.HORIZONTAL : style
}

/** Turns the shop's categories into the blocks that its page shows, one below the other. */
export function describeBlocks({ topic, category, categories }: ElectronicCardTopic) {
  const topicStyle = String(topic.css_style ?? '')
  return listOf(category || categories).map((one, index) => ({
    id: `category-${index}`,
    key: one.topic_category_id || index,
    name: one.category_name ?? '',
    title: topicStyle === HORIZONTAL_WITH_CATEGORY || topicStyle === VERTICAL_WITH_CATEGORY ? one.category_name : '',
    pictures: [hasPictures(topicStyle) && one.pic_url, topicStyle === WITH_CATEGORY && one.banner_url].flatMap(url => url ? getBannerImage(url) : []),
    layoutStyle: getLayoutStyle(String(one.css_style ?? '').trim(), topicStyle),
    list: listGoods(one, topicStyle),
  }))
}
