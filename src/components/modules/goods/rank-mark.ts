import { appConfig } from '@/constants/app'

/** The first places have ribbons of their own, with the number on them. */
const BEST = 3

/** The ribbon that tells a goods' place in a ranking, counted from 1, and the number to write on it. */
export function getRankMark(place: number) {
  const isBest = place <= BEST
  return {
    picture: `${appConfig.imageUrl}/imgs/rank/bg_top${isBest ? place : 'n'}.png`,
    number: isBest ? undefined : place,
  }
}
