import type { GoodsItem } from './goods'
import type { GoodsProperty } from './goods-specs'
import type { ShopFields } from './types'
import type { StockStatus } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

/** One goods with all that can be chosen about it; its `goods_quantity` are the pieces that may still be bought. */
export interface GoodsDetail extends GoodsItem {
  property_list?: GoodsProperty[] | null
  /** The batches that it is sold in, when one of them has a special price. */
  temporary_goods?: GoodsBatch[] | null
}

export interface GoodsBatch {
  goods_id: string
  retail_price?: Numeric
  /** Only a batch at a special price has a name. */
  specs_name?: string
  is_lack?: StockStatus
}

export function getGoodsDetail(body: ShopFields & { goods_id: string }) {
  return requestClient.post<GoodsDetail>('api/goods/detail', body)
}

/** A goods that is no longer sold is not among them. */
export function getGoodsDetails(body: ShopFields & { goods_id: string[] }) {
  return requestClient.post<GoodsDetail[] | null>('api/goods/batchdetail', body)
}
