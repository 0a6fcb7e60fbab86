import { isoDay } from './days'
import { sum } from './money'
import { RANKS } from './ranks'

/** One line of an account; what was taken out is negative. */
interface Movement {
  title: string
  value: number
  /** Unix seconds. */
  at: number
}

export interface PointsAccount {
  /** `movePoints` changes them. */
  score: number
  pointMoves: Movement[]
}

export interface EnergyAccount {
  /** 0: not a member of the level programme. */
  rank: number
  /** Decides about the level; `gainEnergy` adds to it. */
  energy: number
  energyMoves: Movement[]
  /** Nobody has told the member yet of a new level. */
  hasRisen: boolean
}

/** Every change of a member's points goes through here, so that the records tell where they came from. */
export function movePoints(member: PointsAccount, value: number, title: string, at: number) {
  if (!value)
    return
  member.score += value
  member.pointMoves.push({ title, value, at })
}

/** Who has not joined the programme can't spend all points. */
export const usablePoints = ({ rank, score }: { rank: number, score: number }) => rank ? score : Math.floor(score / 2)

/** What a member ever earned, as far as the records reach. */
export const earnedPoints = ({ pointMoves }: PointsAccount) => sum(pointMoves, ({ value }) => Math.max(value, 0))

const HISTORY: [title: string, value: number][] = [['门店消费', 38], ['线上订单', 52], ['评价商品', 20], ['兑换购物袋', -30], ['线上订单', 45]]

/** What came before the start, without a change of what the member has. */
export function givePointsHistory(member: PointsAccount, now: number) {
  const moves = Array.from({ length: 24 }, (_, at): Movement => {
    const [title, value] = HISTORY[at % HISTORY.length]
    return { title, value, at: now - (24 - at) * 3 * 86_400 }
  })
  if (member.score > sum(moves, ({ value }) => value))
    member.pointMoves.unshift(...moves)
}

/** Points run out at the end of the year after the one in which they came. */
export function expiringPoints({ score }: PointsAccount, now: Date) {
  const year = Number(isoDay(now).slice(0, 4))
  return { points: Math.floor(score / 10), at: Date.parse(`${year}-12-31T23:59:59+08:00`) / 1000 }
}

/** The energy decides about the level of who has joined the programme. */
export function gainEnergy(member: EnergyAccount, value: number, title: string, at: number) {
  member.energy += value
  member.energyMoves.push({ title, value, at })
  if (!member.rank)
    return
  const reached = RANKS.filter(({ energy }) => energy <= member.energy).length - 1
  if (reached > member.rank) {
    member.rank = reached
    member.hasRisen = true
  }
}

/** In the middle between two levels. */
export function usualEnergy(rank: number) {
  const next = RANKS[rank + 1]
  return next ? Math.floor((RANKS[rank].energy + next.energy) / 2) : RANKS[rank].energy
}

const USUAL_GAINS: [title: string, value: number][] = [['购物消费', 68], ['评价商品', 5], ['分享商品', 2], ['购物消费', 35], ['订单退款', -16], ['评价商品', 5]]
const LONGEST_HISTORY = 45
const TWO_DAYS = 2 * 86_400

/** How a member came to that energy. */
export function energyHistory(energy: number, now: number) {
  const moves: Movement[] = []
  let rest = energy
  while (rest > 100 && moves.length < LONGEST_HISTORY) {
    const [title, value] = USUAL_GAINS[moves.length % USUAL_GAINS.length]
    moves.push({ title, value, at: now - (moves.length + 1) * TWO_DAYS })
    rest -= value
  }
  if (rest)
    moves.push({ title: '加入会员', value: rest, at: now - (moves.length + 1) * TWO_DAYS })
  return moves
}
