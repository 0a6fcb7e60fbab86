import { isoDay } from './days'
import { sum } from './money'
import { RANKS } from './ranks'

/** A change of a member's points or energy. `value` is negative if the member has lost some. */
interface Movement {
  title: string
  value: number
  /** Unix seconds. */
  at: number
}

export interface PointsAccount {
  /** The member's points. `movePoints` changes them. */
  score: number
  pointMoves: Movement[]
}

export interface EnergyAccount {
  /** The member's level; 0 if they have not joined the member programme. */
  rank: number
  /** Decides which level the member reaches. `gainEnergy` adds to it. */
  energy: number
  energyMoves: Movement[]
  /** The member has reached a new level, and the app has not told them yet. */
  hasRisen: boolean
}

/** Every change of a member's points goes through here, so that the records tell where they came from. */
export function movePoints(member: PointsAccount, value: number, title: string, at: number) {
  if (!value)
    return
  member.score += value
  member.pointMoves.push({ title, value, at })
}

/** Returns how many points are usable: all, or only half of them before the member joins the member programme. */
export const usablePoints = ({ rank, score }: { rank: number, score: number }) => rank ? score : Math.floor(score / 2)

/** Returns all points that a member has ever received, according to the records. */
export const earnedPoints = ({ pointMoves }: PointsAccount) => sum(pointMoves, ({ value }) => Math.max(value, 0))

const HISTORY: [title: string, value: number][] = [['门店消费', 38], ['线上订单', 52], ['评价商品', 20], ['兑换购物袋', -30], ['线上订单', 45]]

/** Adds made-up older records without changing the points. A member with too few points for them gets none. */
export function givePointsHistory(member: PointsAccount, now: number) {
  const moves = Array.from({ length: 24 }, (_, at): Movement => {
    const [title, value] = HISTORY[at % HISTORY.length]
    return { title, value, at: now - (24 - at) * 3 * 86_400 }
  })
  if (member.score > sum(moves, ({ value }) => value))
    member.pointMoves.unshift(...moves)
}

/** Returns the points that expire at the end of this year: those from last year, assumed to be a tenth of all. */
export function expiringPoints({ score }: PointsAccount, now: Date) {
  const year = Number(isoDay(now).slice(0, 4))
  return { points: Math.floor(score / 10), at: Date.parse(`${year}-12-31T23:59:59+08:00`) / 1000 }
}

/** Adds energy. A member who has joined the programme rises to a higher level if they now have enough for it. */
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

/** Returns an energy halfway between a level and the next one, or the least that the highest level needs. */
export function usualEnergy(rank: number) {
  const next = RANKS[rank + 1]
  return next ? Math.floor((RANKS[rank].energy + next.energy) / 2) : RANKS[rank].energy
}

const USUAL_GAINS: [title: string, value: number][] = [['购物消费', 68], ['评价商品', 5], ['分享商品', 2], ['购物消费', 35], ['订单退款', -16], ['评价商品', 5]]
const LONGEST_HISTORY = 45
const TWO_DAYS = 2 * 86_400

/** Returns made-up records of how a member came to their energy. */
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
