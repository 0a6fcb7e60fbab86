import type { GoodsItem } from '@/api/goods'
import { DeliveryType } from '@/constants/delivery'
import { BusinessType, PromotionTempType } from '@/constants/goods'
import { themeColors } from '@/constants/theme'
import { isSet, toNumber } from '@/utils/numeric'

/** Whether a list shows a goods as pre-sale or nationwide, and which other way of delivery it mentions. */
export function getDeliveryView({ tab_type }: GoodsItem, filter: BusinessType, deliveryType: DeliveryType) {
  const hasBothWays = tab_type === BusinessType.HOUR_NATIONWIDE_DELIVERY
  const listsNationwide = filter === BusinessType.NATIONWIDE_DELIVERY
  const isNationwide = deliveryType !== DeliveryType.NATIONWIDE_DELIVERY
    && (tab_type === BusinessType.NATIONWIDE_DELIVERY || (hasBothWays && listsNationwide))
  return {
    isPresale: tab_type === BusinessType.PRE_SALE,
    isNationwide,
    showNationwideSubTag: hasBothWays && !listsNationwide,
    showInstantSubTag: hasBothWays && isNationwide,
  }
}

/** Returns a chip with the first reason to look at the goods, such as a flash sale, if there is one. */
function getReasonChip(goods: GoodsItem, shows: { nearExpiry?: boolean, flashSale: boolean }) {
  const { expires_promotion_type_title, temp_type, is_new_online, is_new, tag } = goods
  const { red, green } = themeColors.linearGradient
  if (shows.nearExpiry && expires_promotion_type_title)
    return { text: expires_promotion_type_title, background: red }
  if (shows.flashSale)
    return { text: '限时抢', background: red }
  if (toNumber(temp_type) === PromotionTempType.AUTOMATED_EXPOSURE)
    return { text: '超值购', background: red }
  if (isSet(is_new_online) || isSet(is_new))
    return { text: '新品', background: green }
  return tag?.name ? { text: tag.name, background: tag.color } : undefined
}

/** Returns the chips that are shown in front of the goods' name. */
export function getNameChips(goods: GoodsItem, shows: { nationwide: boolean, nearExpiry?: boolean, flashSale: boolean }) {
  const reason = getReasonChip(goods, shows)
  return [
    ...shows.nationwide ? [{ text: '全国送', background: themeColors.linearGradient.orange }] : [],
    ...reason ? [reason] : [],
  ]
}
