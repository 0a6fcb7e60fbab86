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

/** One goods on a goods list. Each list leaves out the fields that it doesn't know. */
export interface GoodsItem {
  goods_id: string
  /** For gift cards: the company that sells them. */
  company_id?: Numeric
  /** A second id of the goods, which some requests need. */
  h6_uuid?: Numeric
  /** The id of the store's own record of the goods, for tracking. */
  key_id?: string
  /** The tab of the home page's recommendations in which the customer found the goods. */
  topic_category_id?: string
  code?: string
  /** Above 0: the product comes in several specs. */
  spu_id?: Numeric
  /** The id of the goods' batch that is sold for a time at `temporary_goods_price`. */
  temporary_goods_id?: string | null
  /** Not empty if the customer has to choose properties, such as a cut or a packing. */
  property_id_list?: unknown[] | null
  /** Only on lines of the cart. */
  cart_id?: string
  /** The promotion item that the goods belongs to. If it is bought with points: its item in the points shop. */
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
  /** Identify the search or the recommendation that found the goods, for tracking. */
  request_id?: string
  ops_request_misc?: string
  trace_id?: string

  name?: string
  pic_url?: string
  memo?: string | string[]
  /** Goods cards show this text if there is no `memo`. */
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
  /** For goods sold by weight: the refund for each jin (500 g) that is missing. */
  weight_unit_price?: Numeric
  first_sale?: Numeric
  new_user_coupon_tag?: string
  promotion_label?: PromotionLabel[] | null
  /** The label on a gift card, such as its promotion. */
  label?: { name?: string } | null
  discount_desc?: string
  limit_desc?: string

  business_type?: BusinessType
  tab_type?: BusinessType
  cart_type?: CartType
  temp_type?: PromotionTempType | string
  /** Only matters if `temp_type` is `AUTOMATED_EXPOSURE`: 1 means that the goods is in a flash sale. */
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
  /** The most pieces that the customer can choose in the spec popup. */
  goods_quantity?: number
  /** Pieces left of an exchange offer. */
  less_quantity?: number
  /** The pieces in stock, where `quantity` means something else. The customer can't add more than these. */
  true_quantity?: number
  /** The most pieces in one order. Missing or 0: any number. */
  max_buy_number?: Numeric
  /** The most pieces that the customer can have at the price of a taste-fresh or exchange offer. */
  limit_stock?: number
  /** Not 0 if the flash sale limits how many pieces each customer can buy. */
  limit_amount?: number
  /** How many more pieces of the flash sale the customer can buy. */
  user_less_quantity?: Numeric
  /** Share of the flash sale's stock that is left, in percent. */
  less_quantity_rate?: Numeric

  /** Pieces in the cart, and how many of them at the taste-fresh price. */
  cart_num?: number
  taste_fresh_num?: number
  /** The slot chosen for a pre-sale goods in the cart. */
  select_delivery_at?: DeliverySlot | null
  /** 1: the customer will be notified when the goods is back in stock. */
  is_remind?: number
  /** 1: the goods is one of the customer's favourites, under `collection_id`. */
  is_collection?: number
  collection_id?: string
  /** Some lists have this in place of `cart_num`. */
  user_num?: number
}

export interface GoodsRank {
  rank_id: string
  name: string
}

export interface PromotionLabel {
  short_name?: string
  label_name?: string
  /** What the customer gets from the promotion, in words. */
  active_desc?: string
  /** How many pieces the customer can buy: a number, or a complete text such as "限购5件". */
  limit_buy?: Numeric
  temp_type?: PromotionTempType | string
  item_id?: Numeric
  bill_id?: Numeric
  promotion_price?: Numeric
  /** Share of the flash sale's stock that is left, in percent. */
  less_quantity_rate?: Numeric
  /** The most pieces that each customer can buy at `promotion_price`. Missing or 0: any number. */
  limit_amount?: Numeric
}

/** How a pre-sale goods gets to the customer, and the times that they can choose. */
export interface BookConfig {
  book_delivery_type: BookDeliveryType
  book_delivery_at_name?: string
  delivery_time_range?: DeliveryDay[] | null
}

/** A day on which a pre-sale goods can arrive, with the periods to choose from. */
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

/** Asks for a notification when the goods is back in stock. `is_remind` can cancel it instead. */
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

/** The answer after a goods was added to the favourites or removed from them. Any field may be missing. */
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
