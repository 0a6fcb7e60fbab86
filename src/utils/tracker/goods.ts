import type { GoodsItem } from '@/api/goods'
import { toNumber } from '../numeric'

/** Describes a goods in the fields of an event. */
export function describeGoods(goods: GoodsItem) {
  const offerPrice = getOfferPrice(goods)
  const { goods_rank: rank } = goods
  return {
    sku_id: goods.key_id,
    sku_name: goods.name,
    sku_code: goods.code,
    goods_id: goods.goods_id,
    sku_parent_cat_id: goods.parent_id ?? '',
    sku_cat_id: goods.category_id,
    sku_cat_name: goods.category_name,
    sku_price: goods.retail_price,
    sale_type: 1,
    is_active: offerPrice === undefined ? '否' : '是',
    active_price: offerPrice ?? goods.retail_price,
    sku_tag_ids: [goods.goods_tag_id, rank?.rank_id].filter(Boolean).join(),
    sku_tag_names: [goods.goods_tag, rank?.name].filter(Boolean).join(),
    sale_status: goods.is_lack ? '售罄' : '未售罄',
    request_id: goods.request_id ?? '',
    ops_request_misc: goods.ops_request_misc ?? '',
  }
}

/** Returns what the goods costs on offer, or nothing if it is not on offer. */
function getOfferPrice({ taste_fresh_price, promotion_price, retail_price }: GoodsItem) {
  if (taste_fresh_price || taste_fresh_price === 0)
    return taste_fresh_price
  const promotion = toNumber(promotion_price)
  return promotion && promotion < toNumber(retail_price) ? promotion_price : undefined
}
