import type { DeliveryType } from '@/constants/delivery'
import type {
  BookDeliveryType,
  BusinessType,
  CartType,
  PromotionTempType,
  RemindStatus,
  StockStatus,
} from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

/** One goods on a goods list; a list leaves out what it does not know. */
export interface GoodsItem {
  goods_id: string
  /** Who sells a gift card. */
  company_id?: Numeric
  /** Second id, passed on beside `goods_id`. */
  h6_uuid?: Numeric
  /** The store's own record of the goods. */
  key_id?: string
  /** Tab of the home's recommendations that it was found under. */
  topic_category_id?: string
  code?: string
  /** Above 0: the product comes in several specs. */
  spu_id?: Numeric
  /** The goods' batch that is sold for a time at `temporary_goods_price`. */
  temporary_goods_id?: string | null
  /** There are properties to choose, like a cut or a packing. */
  property_id_list?: unknown[] | null
  /** Only on lines of the cart. */
  cart_id?: string
  /** The promotion item it belongs to; for points goods the item of the points shop. */
  bill_id?: Numeric
  taste_fresh_bill_id?: string | null
  try_activity_id?: string | null
  score_activity_id?: string | null
  goods_tag_id?: string
  goods_tag?: string
  /** Names the gift that comes with the goods. */
  free_label?: string
  /** The ranking that the goods stands in. */
  goods_rank?: GoodsRank | null
  category_id?: string
  parent_id?: string
  category_name?: string
  /** Markers of the search or recommendation that found the goods. */
  request_id?: string
  ops_request_misc?: string
  trace_id?: string

  name?: string
  pic_url?: string
  memo?: string | string[]
  /** Stands in for `memo`. */
  desc?: string
  tag?: { name: string, color: string } | null
  is_new_online?: Numeric
  is_new?: Numeric
  is_private_brand?: Numeric
  /** Temperature zone. */
  warehouse_type_name?: string
  warehouse_type_color?: string
  expires_promotion_type_title?: string
  goods_batch_end_date?: string
  /** What is paid back for each jin that is missing. */
  weight_unit_price?: Numeric
  first_sale?: Numeric
  new_user_coupon_tag?: string
  promotion_label?: PromotionLabel[] | null
  /** What there is to say of a gift card. */
  label?: { name?: string } | null
  discount_desc?: string
  limit_desc?: string

  business_type?: BusinessType
  tab_type?: BusinessType
  cart_type?: CartType
  temp_type?: PromotionTempType | string
  /** 1: an automatically exposed goods is a flash sale. */
  rule_position?: number | string
  source_type?: Numeric
  book_config?: BookConfig | null

  taste_fresh_price?: Numeric
  temporary_goods_price?: Numeric
  discount_price?: Numeric
  promotion_price?: Numeric
  retail_price?: Numeric
  market_price?: Numeric

  is_lack?: StockStatus
  /** Pieces in stock; on lists without `cart_num` the pieces in the cart. */
  quantity?: number
  /** The most that the option sheet lets one choose. */
  goods_quantity?: number
  /** Pieces left of an exchange offer. */
  less_quantity?: number
  /** The stock that limits adds, where `quantity` means something else. */
  true_quantity?: number
  /** Pieces per order; none or 0: any number. */
  max_buy_number?: Numeric
  /** Pieces that a taste-fresh line may hold. */
  limit_stock?: number
  /** Not 0: the flash sale limits each user. */
  limit_amount?: number
  /** Pieces of the flash sale that the user may still buy. */
  user_less_quantity?: Numeric
  /** Share of the flash sale's stock that is left, in percent. */
  less_quantity_rate?: Numeric

  /** Pieces in the cart, and how many of them at the taste-fresh price. */
  cart_num?: number
  taste_fresh_num?: number
  /** The slot chosen for a pre-sale goods in the cart. */
  select_delivery_at?: DeliverySlot | null
  /** 1: the user waits for it to be back. */
  is_remind?: number
  /** 1: among the user's favourites, under `collection_id`. */
  is_collection?: number
  collection_id?: string
  /** Stands in for `cart_num` on some lists. */
  user_num?: number
}

export interface GoodsRank {
  rank_id: string
  name: string
}

export interface PromotionLabel {
  short_name?: string
  label_name?: string
  /** What the promotion gives. */
  active_desc?: string
  /** A number, or ready words like "限购5件". */
  limit_buy?: Numeric
  temp_type?: PromotionTempType | string
  item_id?: Numeric
  bill_id?: Numeric
  promotion_price?: Numeric
  /** Share of the flash sale's stock that is left, in percent. */
  less_quantity_rate?: Numeric
  /** Pieces that each user may have at that price; none or 0: any number. */
  limit_amount?: Numeric
}

/** How a pre-sale goods is booked. */
export interface BookConfig {
  book_delivery_type: BookDeliveryType
  book_delivery_at_name?: string
  delivery_time_range?: DeliveryDay[] | null
}

/** A day on which booked goods arrive, and its periods. */
export interface DeliveryDay {
  date: string
  period: string[]
}

export interface DeliverySlot {
  date: string
  period: string
}

export function getRecommendGoods(body: object, options?: CallOptions) {
  return requestClient.post<GoodsItem[]>('api/store/getrecommendgoods', body, options)
}

/** Without `is_remind` the customer is told when the goods is back. */
export function addGoodsRemind(body: {
  goods_id: string
  store_id: string
  delivery_type: DeliveryType
  business_type?: BusinessType
  is_remind?: RemindStatus
}) {
  return requestClient.write('api/goods/addremind', body)
}

export interface AddCollectionBody {
  goods_id: string
  h6_uuid?: Numeric
  store_id: number | string
}

/** A favourite as the service answers it; nothing of it need be there. */
export interface CollectionAnswer {
  is_collected?: Numeric
  collection_id?: Numeric
}

export function addGoodsCollection(body: AddCollectionBody) {
  return requestClient.write<CollectionAnswer | null>('api/goodscollection/add/', body)
}

export function cancelGoodsCollection(collectionId: string | number) {
  return requestClient.write<CollectionAnswer | null>('api/goodscollection/cancel/', { collection_id: collectionId })
}
