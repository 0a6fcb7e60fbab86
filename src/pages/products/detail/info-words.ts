import type { GoodsDetail } from '@/api/goods-detail'
import type { DeliveryType } from '@/constants/delivery'
import type { BusinessType } from '@/constants/goods'
import { getDeliveryView } from '@/components/modules/goods/goods-card/name-chips'
import { formatPrice } from '@/utils/format'
import { getLimitText } from '@/utils/goods'
import { isSet, toNumber } from '@/utils/numeric'

const FEW_PIECES = 3

interface Shopping {
  deliveryType: DeliveryType
  /** The name of the current delivery type. */
  modeName: string
  /** The business type of the goods list from which the customer came. */
  businessTypeFilter: BusinessType
}

/** Returns what the price card says about buying the goods, such as how it is delivered and how many may be bought. */
export function getInfoWords(goods: GoodsDetail, { deliveryType, modeName, businessTypeFilter }: Shopping) {
  const { weight_unit_price, goods_tag, promotion_label, max_buy_number } = goods
  const { isPresale, isNationwide, showNationwideSubTag, showInstantSubTag } = getDeliveryView(goods, businessTypeFilter, deliveryType)

  const stock = toNumber(goods.quantity)
  const most = toNumber(max_buy_number)
  return {
    isPresale,
    isNationwide,
    isStockTight: stock > 0 && stock <= FEW_PIECES,
    hints: [
      showNationwideSubTag ? '可送全国' : '',
      showInstantSubTag ? `可${modeName}` : '',
      isSet(weight_unit_price) ? `散称退差价 ¥${formatPrice(weight_unit_price)}/斤` : '',
      goods_tag ?? '',
      getLimitText(promotion_label?.[0]) || (most > 0 ? `限购${most}件` : ''),
    ].filter(Boolean),
  }
}
