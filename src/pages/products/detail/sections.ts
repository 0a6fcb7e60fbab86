import type { GoodsDetail } from '@/api/goods-detail'
import { isSet, toNumber } from '@/utils/numeric'

const hasAny = (...lists: (unknown[] | null | undefined)[]) => lists.some(list => list?.length)

/** Returns what the page shows about a goods, section by section. Sections without a value are not shown. */
export function describeSections(detail: GoodsDetail = { goods_id: '' }) {
  const { ingredient, nutrient, category_prop_list, try_activity } = detail
  const { warehouse_type_name, warehouse_type_color, security_pic_url, security_slogan } = detail
  const hasIngredientInfo = Boolean(ingredient) || hasAny(category_prop_list)
  const hasNutrients = Array.isArray(nutrient) && nutrient.length > 1
  const security = security_pic_url && security_slogan ? { image: security_pic_url, text: security_slogan } : undefined
  const { refund_msg, open_refund_msg, delivery_fee_desc } = detail
  const isWeighed = isSet(detail.weight_unit_price)
  const pictures = [...detail.pic_url_detail ?? [], ...detail.tm_file_list ?? []]
  const texts = [detail.brand_introduction, detail.price_description].flatMap(text => text && text !== '0' ? text : [])

  return {
    isFood: Boolean(detail.goods_type_text),
    warehouse: warehouse_type_name && warehouse_type_color ? { name: warehouse_type_name, color: warehouse_type_color } : undefined,
    showIngredientTab: Boolean(ingredient) || hasNutrients,
    onlyNutrient: !hasIngredientInfo && hasNutrients,
    ingredients: hasIngredientInfo || hasNutrients || security
      ? { security, info: hasIngredientInfo ? { ingredients: ingredient, other: category_prop_list ?? [] } : undefined, nutrients: nutrient ?? [] }
      : undefined,
    review: detail.evaluation_info,
    recipes: detail.cook_book_list ?? [],
    trial: try_activity && toNumber(try_activity.all_quantity) > toNumber(try_activity.used_quantity) ? try_activity : undefined,
    notes: isWeighed || refund_msg || delivery_fee_desc
      ? { isWeighed, refund: refund_msg, refundExplanation: open_refund_msg, delivery: delivery_fee_desc }
      : undefined,
    hasDetails: hasAny(pictures, detail.video_long, texts),
    pictures,
    texts,
  }
}
