import type { ScoreRecord } from '../../src/api/points-records'
import type { CallContext, Calls } from '../core'
import { PointsRecordType } from '../../src/constants/points'
import { isoMinute } from '../data/days'
import { pageOf } from '../records'

export const pointsCalls: Calls = {
  'api/membercard/getscorelist': listMoves,
}

interface ListFields {
  page: number
  limit: number
  type?: PointsRecordType
  /** If set, only the changes before this moment are wanted, in Unix seconds. */
  tran_time?: number
}

/** The changes of the member's points, the newest first, each with the total after it. */
function listMoves({ page, limit, type = PointsRecordType.ALL, tran_time }: ListFields, { requireMember }: CallContext): ScoreRecord[] {
  const member = requireMember()
  let total = member.score
  const rows = [...member.pointMoves].reverse().map((move) => {
    const after = total
    total -= move.value
    return { ...move, after }
  })
  const asked = rows.filter(({ value, at }) => (type === PointsRecordType.ALL || (value > 0) === (type === PointsRecordType.EARNED)) && (!tran_time || at < tran_time))
  return pageOf(asked, { page, count: limit })
    .map(({ title, value, at, after }) => ({
      remark: title,
      scoreSubject: value > 0 ? '积分收入' : '积分支出',
      tranTime: isoMinute(new Date(at * 1000)),
      occurScore: value > 0 ? `+${value}` : String(value),
      adjusted_score: after,
    }))
}
