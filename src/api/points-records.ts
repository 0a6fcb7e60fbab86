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
  /** Already formatted for the customer. */
  tranTime: string
  occurScore: Numeric
  /** The member's points after the change. */
  adjusted_score: Numeric
}

export interface ScoreListFields {
  mobile?: string
  city?: string
  type?: PointsRecordType
  /** Selects only the changes before this time, in Unix seconds. */
  tran_time?: number
}

/** One exchange of points for goods, a coupon or a code, or the return of such goods. */
export interface ExchangeLog {
  /** Already formatted for the customer. */
  created_time: string
  remark: string
  name: string
  score_num: Numeric
  /** The number of pieces. */
  user_num?: Numeric
}

export async function getScoreList(body: ScoreListFields & { page: number, limit: number }, options?: CallOptions) {
  return listOf(await userCenterClient.post<ScoreRecord[] | null>('api/membercard/getscorelist/', body, options))
}

/** `type` 0 selects exchanges of every type. */
export async function getExchangeLogs(body: { page: number, count: number, type: PointsExchangeType | 0, delivery_type: DeliveryType }, options?: CallOptions) {
  return listOf(await requestClient.post<ExchangeLog[] | null>('api/scoreactivity/exchangelog/', body, options))
}
