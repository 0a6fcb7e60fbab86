import type { ElectronicCardCategory, ElectronicCardListGoods, ElectronicCardTopic } from '@/api/gift-cards'
import { CategoryListStyle, TopicStyle } from '@/constants/topic'
import { getBannerImage } from '@/utils/format'
import { listOf } from '@/utils/request/answer'

const { HORIZONTAL_WITH_CATEGORY, VERTICAL_WITH_CATEGORY, HELAN_LOVE_SPECIAL, WITH_CATEGORY } = TopicStyle

/** These styles have pictures in place of titles, and one at the foot of the page. */
export const hasPictures = (style: string) => style === HELAN_LOVE_SPECIAL || style === WITH_CATEGORY

/** Two columns become one list that is dealt out to them again. */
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

/** The shop's categories as its page shows them, one below the other. */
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
