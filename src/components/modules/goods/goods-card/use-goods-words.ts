/*
 * Derives a card's words from its settings and the delivery store, as computed values that follow
 * changes in either. The delivery view comes first: the chips and the tags both build on it.
 */
import type { GoodsCardProps } from './props'
import { computed } from 'vue'
import { useDeliveryStore } from '@/store/modules/delivery'
import { getDeliveryView, getNameChips } from './name-chips'
import { getCompactTags, getTags } from './tags'

type WordsSettings = Required<Pick<GoodsCardProps, 'size' | 'businessTypeFilter'>> & GoodsCardProps

/** The texts of a goods card around the name: chips, subtitle and tags. */
export function useGoodsWords(settings: WordsSettings, isFlashSale: () => boolean) {
  const delivery = useDeliveryStore()

  const view = computed(() => getDeliveryView(settings.goods, settings.businessTypeFilter, delivery.deliveryType))
  const chips = computed(() => getNameChips(settings.goods, {
    nationwide: view.value.isNationwide,
    nearExpiry: settings.showNearExpiryTag,
    flashSale: isFlashSale(),
  }))

  const subtitle = computed(() => {
    const { memo, desc } = settings.goods
    // An array such as ['a', 'b'] becomes 'a | b'. An empty array joins to an empty text and so
    // falls back to desc, like a missing memo.
    return (Array.isArray(memo) ? memo.join(' | ') : memo) || desc
  })

  // The two flags exclude each other, since one needs a nationwide list and the other a list of
  // another kind.
  function nameOtherWay() {
    if (view.value.showNationwideSubTag)
      return '可送全国'
    return view.value.showInstantSubTag ? `可${delivery.businessTypeName}` : ''
  }

  const tags = computed(() => {
    const context = { otherWay: nameOtherWay(), deliveryType: delivery.deliveryType }
    return settings.size === 'small' ? getCompactTags(settings.goods, context) : getTags(settings.goods, context)
  })

  return { view, chips, subtitle, tags }
}
