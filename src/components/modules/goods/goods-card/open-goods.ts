import type { GoodsItem } from '@/api/goods'
import type { BusinessType } from '@/constants/goods'
import { CartType } from '@/constants/goods'
import { getCurrentRoute } from '@/utils/current-page'
import { pageUrl } from '@/utils/page-options'

const TASTE_TEST = 'pages/subpackages/taste-test'

interface DetailChoice {
  /** The goods is shown in the gift-card shop. */
  isGiftCard?: boolean
  businessTypeFilter: BusinessType
}

/** Returns the page that a tap on a goods opens. Can be undefined only while the app has no page open. */
export function getDetailPage(goods: GoodsItem, { isGiftCard, businessTypeFilter }: DetailChoice) {
  const { goods_id, company_id, h6_uuid, bill_id, cart_type, score_activity_id, try_activity_id } = goods
  if (cart_type === CartType.POINT_REDEMPTION || score_activity_id)
    return { url: pageUrl('/pages/subpackages/credit-shop/detail/index', { id: cart_type ? bill_id : goods_id }) }

  const route = getCurrentRoute()
  if (route === undefined)
    return
  if (try_activity_id && route.startsWith(TASTE_TEST))
    return { url: pageUrl(`/${TASTE_TEST}/detail/index`, { tasteId: h6_uuid, tryActivityId: try_activity_id }) }
  if (isGiftCard)
    return { url: pageUrl('/pages/subpackages/electronic-card/detail', { id: goods_id, company_id }) }
  return { url: pageUrl('/pages/products/detail/index', { id: goods_id, businessTypeFilter }), isProduct: true }
}
