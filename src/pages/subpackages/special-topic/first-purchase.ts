import type { TopicCategory, TopicInfo, ZoneGoods } from '@/api/topics'
import { groupBy, sortBy, uniqBy } from 'es-toolkit'
import { appConfig } from '@/constants/app'
import { CategoryListStyle, TopicStyle } from '@/constants/topic'
import { toNumber } from '@/utils/numeric'

export const FIRST_PURCHASE: TopicInfo = {
  name: '首购专享',
  css_style: TopicStyle.WITH_CATEGORY,
  bkg_color: '#FF751F',
  top_pic_url: `${appConfig.imgUrl}/topic/first_sale_banner1.png`,
}

function section(topic_category_id: string, category_name: string, list: ZoneGoods[]): TopicCategory {
  return { topic_category_id, category_name, css_style: CategoryListStyle.HORIZONTAL, list }
}

/** All goods of the zone first, then those of each department. */
export function groupZone(goods: ZoneGoods[]): TopicCategory[] {
  if (!goods.length)
    return []
  const idOf = ({ category_id }: ZoneGoods) => String(category_id ?? '')
  const departments = groupBy(goods, idOf)
  // Departments with the same `category_orderby` stay in the order of the answer.
  const inOrder = sortBy(uniqBy(goods, idOf), [first => toNumber(first.category_orderby)])
  return [
    section('0', '精选推荐', goods),
    ...inOrder.map(first => section(idOf(first), first.category_name ?? '', departments[idOf(first)])),
  ]
}
