import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { CallOptions } from '@/utils/request/request'
import { withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

export interface RankDetail {
  config?: {
    page_title?: string
    /** The picture at the top of the ranking's own page, and the background colour of that page. */
    page_img?: string
    bg_color?: string
    desc?: string
  }
  /** First place first. */
  list: GoodsItem[]
}

export interface RankList {
  /** The first entry contains the picture and the background colour for the page with all rankings. */
  mainConfig: { pic_url?: string, bg_color?: string }[]
  ranks: { goods_tag_id: string, rankDetail: RankDetail }[]
}

export async function getRankings(body: { company_id: number, store_id: number, delivery_type: DeliveryType }, options?: CallOptions) {
  const answer = withLists(await requestClient.post<RankList | null>('/api/goodsrank/queryRanks', body, options), 'mainConfig', 'ranks')
  const filled = answer.ranks.filter(({ rankDetail }) => rankDetail)
  return { ...answer, ranks: filled.map(rank => ({ ...rank, rankDetail: withLists(rank.rankDetail, 'list') })) }
}

export async function getRanking(body: { store_id: string, delivery_type: DeliveryType, goods_tag_id: string }, options?: CallOptions) {
  return withLists(await requestClient.post<RankDetail | null>('/api/goodsrank/detail', body, options), 'list')
}
