import { settings } from '@/constants/settings'

/** The chain's services. Base addresses end with "/"; paths are appended as they are. */
export const API_SERVICES = {
  /** Goods, cart, orders, stores, coupons, content. */
  default: { baseURL: settings.storeUrl },
  /** Login, member profile, messages. */
  userCenter: { baseURL: settings.userCentreUrl },
  game: { baseURL: settings.gameUrl },
  track: { baseURL: settings.trackUrl },
  /** The gift-card shop. */
  card: { baseURL: settings.cardUrl },
}

export type ServiceName = keyof typeof API_SERVICES

export const TOKEN_REFRESH_PATH = 'v1/auth/refresh'
