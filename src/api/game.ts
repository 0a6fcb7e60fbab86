import { requestClient } from '@/utils/request/request'

/** Pictures for customers without a login or a location, who can't play yet, and for the card shared in WeChat. */
export interface GameImages {
  nologin?: string
  nolocation?: string
  share?: string
}

export function getGameImages() {
  return requestClient.post<{ images?: GameImages | null } | null>('api/activity/gameImg/', undefined, { showError: false, skipToken: true })
}
