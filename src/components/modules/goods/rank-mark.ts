import { appConfig } from '@/constants/app'

/** The last place that has a ribbon of its own, with the number already on it. */
const BEST = 3

/** Returns the ribbon for a goods' place in a ranking, counted from 1, and the number to write on it, if any. */
export function getRankMark(place: number) {
  const isBest = place <= BEST
  return {
    picture: `${appConfig.imageUrl}/imgs/rank/bg_top${isBest ? place : 'n'}.png`,
    number: isBest ? undefined : place,
  }
}
