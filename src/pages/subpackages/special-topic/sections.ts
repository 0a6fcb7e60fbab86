import type { TopicCategory, TopicInfo } from '@/api/topics'
import { CategoryListStyle, TopicStyle } from '@/constants/topic'
import { getBannerImage } from '@/utils/format'

/** Whether the topic has pictures instead of titles, and one more at the end of the page. */
export function hasPictures({ css_style }: TopicInfo) {
  return css_style === TopicStyle.HELAN_LOVE_SPECIAL || css_style === TopicStyle.WITH_CATEGORY
}

/** Returns how the page shows one category. If its `style` is empty, no goods are shown. */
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
