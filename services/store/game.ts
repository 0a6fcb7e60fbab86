import type { CallContext, Calls } from '../core'
import { fileUrl } from '../core'

/** What the app shows around the dice game. */
export const gameCalls: Calls = {
  'api/activity/gameImg': (_: object, { headers }: CallContext) => {
    const picture = (name: string) => fileUrl(headers, `xcx/game/${name}.png`)
    return { images: { nologin: picture('login'), nolocation: picture('location'), share: picture('share') } }
  },
}
