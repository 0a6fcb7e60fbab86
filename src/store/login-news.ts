import type { LoginKind } from '@/api/login'
import { createNews } from '@/utils/news'

/** What the login state tells the rest of the app, which `src/app/connect-stores.ts` lets follow. */
export const loginNews = {
  loggedIn: createNews<LoginKind>(),
  /** The login got its member, by an SMS code or by the number that WeChat knows. */
  bound: createNews<'sms' | 'wechat'>(),
  /** The token was renewed. */
  refreshed: createNews(),
  loggedOut: createNews<{ isTokenInvalid: boolean }>(),
  /** The member's account is gone: what the phone has kept of them goes too. */
  deleted: createNews(),
}
