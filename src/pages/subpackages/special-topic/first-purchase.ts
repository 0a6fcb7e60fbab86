import type { TopicCategory, TopicInfo, ZoneGoods } from './topic'
import { groupBy, sortBy } from 'es-toolkit'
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
  const departments = Object.entries(groupBy(goods, ({ category_id }) => category_id ?? ''))
  const inOrder = sortBy(departments, [([, [first]]) => toNumber(first.category_orderby)])
  return [
    section('0', '精选推荐', goods),
    ...inOrder.map(([id, list]) => section(id, list[0].category_name ?? '', list)),
  ]
}
