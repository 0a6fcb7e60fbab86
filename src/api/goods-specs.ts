import type { GoodsItem } from './goods'
import type { ShopFields } from './types'
import type { BusinessType, StockStatus } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'
import { listOf, withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** One batch of a product, with the sizes and properties that the customer can choose. */
export interface GoodsSpecs extends GoodsItem {
  /** The sizes that the product comes in; each is a goods of its own. */
  specs_list: GoodsSpec[]
  /** How the goods can be prepared, such as its cut or its packing. */
  property_list: GoodsProperty[]
  batch_name?: string
  /** 1: the batch is shown with its name. */
  show_date?: number
  expires_promotion_type_id?: Numeric
  expires_promotion_type_tips?: string
}

export interface GoodsSpec {
  goods_id: string
  specs_name: string
  is_lack?: StockStatus
  business_type?: BusinessType
}

export interface GoodsProperty {
  goods_property_id: number | string
  property_name: string
  valueList: PropertyValue[]
}

export interface PropertyValue {
  property_value_id: number | string
  value_name: string
  /** The price of one portion of this option, such as a sauce packet, and how many portions come with a piece. */
  retail_price?: Numeric
  quantity?: Numeric
  note?: string
}

interface SpecsBody extends ShopFields {
  goods_id: string
  business_type?: BusinessType
}

/** One entry for each batch of the product. */
export async function getGoodsSpecs(body: SpecsBody) {
  return listOf(await requestClient.post<GoodsSpecs[] | null>('api/goods/specs', body)).map(batch => withLists(batch, 'specs_list', 'property_list'))
}
