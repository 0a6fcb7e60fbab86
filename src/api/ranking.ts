import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export interface RankDetail {
  config?: {
    page_title?: string
    /** Picture over the ranking's own page, and that page's colour. */
    page_img?: string
    bg_color?: string
    desc?: string
  }
  /** First place first. */
  list?: GoodsItem[]
}

export interface RankList {
  /** The first one tells the picture and colour of the page of all rankings. */
  mainConfig?: { pic_url?: string, bg_color?: string }[]
  ranks: { goods_tag_id: string, rankDetail: RankDetail }[]
}

export function getRankings(body: { company_id: number, store_id: number, delivery_type: DeliveryType }, options?: CallOptions) {
  return requestClient.post<RankList>('/api/goodsrank/queryRanks', body, options)
}

export function getRanking(body: { store_id: string, delivery_type: DeliveryType, goods_tag_id: string }, options?: CallOptions) {
  return requestClient.post<RankDetail>('/api/goodsrank/detail', body, options)
}
