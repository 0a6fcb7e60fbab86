import type { GoodsDetail } from '@/api/goods-detail'
import { DeliveryType } from '@/constants/delivery'
import { BusinessType } from '@/constants/goods'
import { formatPrice } from '@/utils/format'
import { getLimitText } from '@/utils/goods'
import { isSet, toNumber } from '@/utils/numeric'

const FEW_PIECES = 3

interface Shopping {
  deliveryType: DeliveryType
  /** How the current mode is called. */
  modeName: string
  /** What the list holds that led to the goods. */
  businessTypeFilter: BusinessType
}

/** What the price card says about buying the goods, beside what the goods is. */
export function getInfoWords(goods: GoodsDetail, { deliveryType, modeName, businessTypeFilter }: Shopping) {
  const { tab_type, weight_unit_price, goods_tag, promotion_label, max_buy_number } = goods
  const isInBothShops = tab_type === BusinessType.HOUR_NATIONWIDE_DELIVERY
  const isFromNationwide = businessTypeFilter === BusinessType.NATIONWIDE_DELIVERY
  const isNationwide = deliveryType !== DeliveryType.NATIONWIDE_DELIVERY
    && (tab_type === BusinessType.NATIONWIDE_DELIVERY || (isFromNationwide && isInBothShops))

  function getWays() {
    if (!isInBothShops)
      return ''
    if (!isFromNationwide)
      return '可送全国'
    return isNationwide ? `可${modeName}` : ''
  }

  const stock = toNumber(goods.quantity)
  const most = toNumber(max_buy_number)
  return {
    isPreSale: tab_type === BusinessType.PRE_SALE,
    isNationwide,
    isStockTight: stock > 0 && stock <= FEW_PIECES,
    hints: [
      getWays(),
      isSet(weight_unit_price) ? `散称退差价 ¥${formatPrice(weight_unit_price)}/斤` : '',
      goods_tag ?? '',
      getLimitText(promotion_label?.[0]) || (most > 0 ? `限购${most}件` : ''),
    ].filter(Boolean),
  }
}
