import type { PointsExchangeType } from './points-shop'
import type { DeliveryType } from '@/constants/delivery'
import type { PointsRecordType } from '@/constants/points'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { listOf } from '@/utils/request/answer'
import { requestClient, userCenterClient } from '@/utils/request/request'

/** One change of a member's points. */
export interface ScoreRecord {
  remark: string
  /** What kind of change it is. */
  scoreSubject: string
  /** As it is shown. */
  tranTime: string
  occurScore: Numeric
  /** What the member had after it. */
  adjusted_score: Numeric
}

export interface ScoreListFields {
  mobile?: string
  city?: string
  type?: PointsRecordType
  /** Only what came before, in Unix seconds. */
  tran_time?: number
}

/** One thing that was taken for points, or given back. */
export interface ExchangeLog {
  /** As it is shown. */
  created_time: string
  remark: string
  name: string
  score_num: Numeric
  /** Pieces. */
  user_num?: Numeric
}

export async function getScoreList(body: ScoreListFields & { page: number, limit: number }, options?: CallOptions) {
  return listOf(await userCenterClient.post<ScoreRecord[] | null>('api/membercard/getscorelist/', body, options))
}

/** `type` 0: everything. */
export async function getExchangeLogs(body: { page: number, count: number, type: PointsExchangeType | 0, delivery_type: DeliveryType }, options?: CallOptions) {
  return listOf(await requestClient.post<ExchangeLog[] | null>('api/scoreactivity/exchangelog/', body, options))
}
