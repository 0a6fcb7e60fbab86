import type { EvaluationRecord } from './evaluation'
import type { GoodsItem } from './goods'
import type { GoodsProperty } from './goods-specs'
import type { ShopFields } from './types'
import type { BusinessType, StockStatus } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withNumbers, withTexts } from '@/utils/numeric'
import { listOf, recordOf, withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/**
 * One goods with all that can be chosen about it and told of it; its `goods_quantity` are the pieces that may still be
 * bought. Until it has loaded, a list's record stands in for it: anything may be missing.
 */
export interface GoodsDetail extends GoodsItem {
  property_list?: GoodsProperty[] | null
  /** The batches that it is sold in, when one of them has a special price. */
  temporary_goods?: GoodsBatch[] | null
  /** The same goods in its other sizes. */
  specs_list?: SpecOption[] | null

  pic_url_more?: string[] | null
  /** Stand before the pictures. */
  video_short?: string[] | null
  sellpoint_summary?: string
  /** Certificates: addresses of their files. */
  goods_resport?: string[] | null
  /** Only a food has one. */
  goods_type_text?: string
  ingredient?: string
  /** Rows of name, amount and share of what one needs in a day; the first is the heading. */
  nutrient?: string[][] | null
  category_prop_list?: GoodsFact[]
  security_pic_url?: string
  security_slogan?: string

  /** 1: the flash sale has begun; it ends at `end_time` in Unix seconds. */
  is_start?: Numeric
  end_time?: Numeric

  refund_msg?: string
  /** Explains `refund_msg`. */
  open_refund_msg?: string
  delivery_fee_desc?: string
  /** Stands in the place of the button that would put the goods into the cart. */
  label_tips?: string
  /** 1: comes with the member's level, and was taken. */
  is_benefit_goods?: Numeric

  evaluation_info?: EvaluationSummaryInfo
  cook_book_list?: RecipeCard[]
  try_activity?: TryActivityInfo

  wechat_banner?: string
  /** Where the banner leads: an article, or a page of the app. */
  wechat_link?: string
  video_long?: string[] | null
  pic_url_detail?: string[] | null
  tm_file_list?: string[] | null
  /** Markup or the address of a picture; none: empty or "0". So is `price_description`. */
  brand_introduction?: string
  price_description?: string
}

export interface SpecOption {
  goods_id: string
  pic_url?: string
  specs_name: string
}

export interface GoodsFact {
  prop_name: string
  prop_value: string
}

/** One review, and how many there are. */
export interface EvaluationSummaryInfo extends Omit<EvaluationRecord, 'created_time'> {
  goods_evaluation_num?: Numeric
  star_rate?: Numeric
}

export interface RecipeCard {
  id: string
  name: string
  image: string
  /** Its address; empty when there is none. */
  video?: string
  cooking_difficulty?: string
  cooking_long_time?: string
  cooking_materials_all_name?: string
}

/** Pieces that are given away to be tried. */
export interface TryActivityInfo {
  all_quantity?: Numeric
  used_quantity?: Numeric
  h6_uuid?: Numeric
  try_activity_id?: Numeric
}

export interface GoodsBatch {
  goods_id: string
  retail_price?: Numeric
  /** Only a batch at a special price has a name. */
  specs_name?: string
  is_lack?: StockStatus
}

/** A goods is found by its id, its code or the id that it had in the former pre-sale shop. */
interface GoodsDetailBody extends ShopFields {
  goods_id?: string
  code?: string
  minibook_goods_id?: string
  address_id?: string
  business_type?: BusinessType
}

export async function getGoodsDetail(body: GoodsDetailBody, options?: CallOptions): Promise<GoodsDetail> {
  const goods = await requestClient.post<GoodsDetail | null>('api/goods/detail', body, options)
  if (!goods?.goods_id)
    throw new Error('没有商品数据')
  const lists = withLists(goods, 'promotion_label', 'category_prop_list', 'cook_book_list', 'pic_url_detail', 'tm_file_list', 'video_long')
  return {
    ...withNumbers(lists, 'business_type', 'tab_type'),
    category_prop_list: lists.category_prop_list?.map(fact => withTexts(fact, 'prop_name', 'prop_value')),
    evaluation_info: recordOf(goods.evaluation_info),
    try_activity: recordOf(goods.try_activity),
  }
}

/** Counts a share; the answer may hold a text for the customer. */
export function recordGoodsShare(body: { store_id: number, h6_uuid: number, city?: string }) {
  return requestClient.post<{ title?: string } | null>('/api/goods/share', body)
}

/** A goods that is no longer sold is not among them. */
export async function getGoodsDetails(body: ShopFields & { goods_id: string[] }) {
  return listOf(await requestClient.post<GoodsDetail[] | null>('api/goods/batchdetail', body))
}
