import type { MaybeRefOrGetter } from 'vue'
import type { GoodsItem } from '@/api/goods'
import { computed, toValue } from 'vue'
import { PromotionTempType } from '@/constants/goods'
import { isFlashSaleGoods, isFlashStockGone } from '@/utils/goods'
import { toNumber } from '@/utils/numeric'

/** Offers whose price is shown even if a batch of the goods is sold for less. */
const FIXED_PRICE_OFFERS = [PromotionTempType.NEW_USER_GIFT, PromotionTempType.TASTE_FRESH]

/**
 * The prices on a goods' card: the current one, and a higher one to compare with. `showTemporaryPrice` tells that the
 * current price is that of a cheaper batch, and has to be shown as "from".
 */
export function useGoodsPrice(goods: MaybeRefOrGetter<GoodsItem | null | undefined>) {
  const tasteFreshPrice = computed(() => String(toValue(goods)?.taste_fresh_price ?? ''))

  const showTemporaryPrice = computed(() => {
    const record = toValue(goods)
    if (!record?.temporary_goods_price || tasteFreshPrice.value)
      return false
    if (FIXED_PRICE_OFFERS.includes(toNumber(record.temp_type)))
      return false
    if (isFlashSaleGoods(record) && !isFlashStockGone(record))
      return false
    return !record.promotion_price || toNumber(record.promotion_price) >= toNumber(record.temporary_goods_price)
  })

  const currentPrice = computed(() => {
    const record = toValue(goods)
    return String(record?.taste_fresh_price
      ?? (showTemporaryPrice.value ? record?.temporary_goods_price : undefined)
      ?? record?.discount_price
      ?? record?.promotion_price
      ?? record?.retail_price
      ?? record?.market_price
      ?? '')
  })

  const originalPrice = computed(() => {
    const { retail_price, market_price } = toValue(goods) ?? {}
    const higher = [retail_price, market_price].map(toNumber).find(price => price > toNumber(currentPrice.value))
    return String(higher ?? '')
  })

  return { tasteFreshPrice, currentPrice, originalPrice, showTemporaryPrice }
}
