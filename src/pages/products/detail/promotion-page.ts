import type { PromotionLabel } from '@/api/goods'
import { PromotionTempType } from '@/constants/goods'
import { toNumber } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'

const PROMOTION = '/pages/subpackages/promotion'

const EXCHANGE = [PromotionTempType.SINGLE_EXCHANGE, PromotionTempType.BUNDLE_EXCHANGE, PromotionTempType.CONDITIONAL_EXCHANGE]
const REWARD = [PromotionTempType.SINGLE_REWARD, PromotionTempType.CONDITIONAL_REWARD]

/** A bundle shows its goods in a sheet. */
export const isBundle = ({ temp_type }: PromotionLabel) => toNumber(temp_type) === PromotionTempType.PRODUCT_BUNDLE

export const leadsOn = (promotion: PromotionLabel) => isBundle(promotion) || [...EXCHANGE, ...REWARD].includes(toNumber(promotion.temp_type))

/** Where the customer makes use of a promotion; empty when the services do not tell which it is. */
export function getPromotionPage({ temp_type, bill_id }: PromotionLabel) {
  const path = EXCHANGE.includes(toNumber(temp_type)) ? 'exchange/add' : 'full-gift/index'
  return bill_id ? pageUrl(`${PROMOTION}/${path}`, { bill_id }) : ''
}

export const getBundlePage = (item_id: string, businessType?: number) => pageUrl(`${PROMOTION}/bundle/index`, { item_id, businessType })
