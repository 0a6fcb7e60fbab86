import type { PromotionLabel } from '@/api/goods'
import { PromotionTempType } from '@/constants/goods'
import { toNumber } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'

const PROMOTION = '/pages/subpackages/promotion'

const EXCHANGE = [PromotionTempType.SINGLE_EXCHANGE, PromotionTempType.BUNDLE_EXCHANGE, PromotionTempType.CONDITIONAL_EXCHANGE]
const REWARD = [PromotionTempType.SINGLE_REWARD, PromotionTempType.CONDITIONAL_REWARD]

/** Whether a promotion is a bundle. Its goods are shown in a sheet, not on another page. */
export const isBundle = ({ temp_type }: PromotionLabel) => toNumber(temp_type) === PromotionTempType.PRODUCT_BUNDLE

export const leadsOn = (promotion: PromotionLabel) => isBundle(promotion) || [...EXCHANGE, ...REWARD].includes(toNumber(promotion.temp_type))

/** Returns the page where the customer can use a promotion, or an empty text if the services have not sent its id. */
export function getPromotionPage({ temp_type, bill_id }: PromotionLabel) {
  const path = EXCHANGE.includes(toNumber(temp_type)) ? 'exchange/add' : 'full-gift/index'
  return bill_id ? pageUrl(`${PROMOTION}/${path}`, { bill_id }) : ''
}

export const getBundlePage = (item_id: string, businessType?: number) => pageUrl(`${PROMOTION}/bundle/index`, { item_id, businessType })
