import type { CallContext } from '../core'
import type { Goods } from '../data/goods'
import { fileUrl } from '../core'

const STORAGE_COLOURS: Record<string, string> = { 冷藏: '#378FFF', 冷冻: '#2F6BD8', 常温鲜品: '#00A078' }

/** A goods as every list of the store service gives it to the one who asks. */
export function goodsRecord(goods: Goods, { headers, member }: Pick<CallContext, 'headers' | 'member'>, storeId: string) {
  const { goods_id, h6_uuid, code, spu_id, name, memo, category_id, parent_id, category_name, promotion } = goods
  const line = member?.cart.find(one => one.goods_id === goods_id && one.store_id === storeId)
  return {
    goods_id,
    h6_uuid,
    code,
    spu_id,
    name,
    memo,
    category_id,
    parent_id,
    category_name,
    key_id: `${storeId}-${goods_id}`,
    pic_url: goodsPicture(headers, goods),
    business_type: 1,
    tab_type: goods.business,
    retail_price: goods.retail.toFixed(2),
    ...(promotion !== undefined && {
      promotion_price: promotion.toFixed(2),
      promotion_label: [{ short_name: goods.promotionLabel, limit_buy: `限购${goods.maxPerOrder}件` }],
    }),
    ...(goods.storage && { warehouse_type_name: goods.storage, warehouse_type_color: STORAGE_COLOURS[goods.storage] }),
    is_new: goods.isNew ? 1 : 0,
    is_private_brand: goods.isOwnBrand ? 1 : 0,
    is_lack: goods.stock ? 0 : 1,
    quantity: goods.stock,
    max_buy_number: goods.maxPerOrder,
    cart_num: line?.num ?? 0,
  }
}

export function goodsPicture(headers: CallContext['headers'], { picture }: Goods) {
  return fileUrl(headers, `xcx/goods/${picture.replaceAll(':', '_')}.png`)
}
