import type { TopicCategory, TopicInfo } from '@/api/topics'
import { CategoryListStyle, TopicStyle } from '@/constants/topic'
import { getBannerImage } from '@/utils/format'

/** These styles have pictures in place of titles, and one at the foot of the page. */
export function hasPictures({ css_style }: TopicInfo) {
  return css_style === TopicStyle.HELAN_LOVE_SPECIAL || css_style === TopicStyle.WITH_CATEGORY
}

/** How the page shows one category; without a `style` there are no goods. */
export function describeSection(category: TopicCategory, index: number, topic: TopicInfo, isFirstPurchase: boolean) {
  const { topic_category_id, category_name = '', css_style = '', pic_url, banner_url, list } = category
  const isInRows = topic.css_style === TopicStyle.HORIZONTAL_WITH_CATEGORY && css_style === CategoryListStyle.DEFAULT
  return {
    id: `category-${index}`,
    key: topic_category_id || index,
    name: category_name,
    title: isFirstPurchase || !hasPictures(topic) ? category_name : '',
    picture: hasPictures(topic) ? getBannerImage(pic_url) : '',
    banner: topic.css_style === TopicStyle.WITH_CATEGORY ? getBannerImage(banner_url) : '',
    link: category,
    style: isInRows ? CategoryListStyle.HORIZONTAL : css_style,
    list,
  }
}
