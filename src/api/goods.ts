import { requestClient } from '@/utils/request/request'

/** One goods on a goods list; a list leaves out what it does not know. */
export interface GoodsItem {
  goods_id: string
  /** The store's own record of the goods. */
  key_id: string
  name: string
  code?: string
  parent_id?: string
  category_id?: string
  category_name?: string
  retail_price: number | string
  /** 0 or absent: no promotion. */
  promotion_price?: number | string
  /** Only while the customer may buy it as a taste-fresh offer. */
  taste_fresh_price?: number | string
  goods_tag_id?: string
  goods_tag?: string
  /** The ranking that the goods stands in. */
  goods_rank?: { rank_id: string, name: string }
  /** Not 0: sold out. */
  is_lack?: number
  /** Markers of the search or recommendation that found the goods. */
  request_id?: string
  ops_request_misc?: string
}

export const getGoodsDetail = <Answer>(body: object) => requestClient.post<Answer>('api/goods/detail', body)

export function getRecommendGoods<Answer = GoodsItem[]>(body: object) {
  return requestClient.post<Answer>('api/store/getrecommendgoods', body)
}

export function cancelGoodsCollection(collectionId: string | number) {
  return requestClient.post('api/goodscollection/cancel/', { collection_id: collectionId })
}
