import type { LoginKind } from '@/api/login'
import { createNews } from '@/utils/news'

/** Events of the login. `src/app/connect-stores.ts` makes the rest of the app react to them. */
export const loginNews = {
  loggedIn: createNews<LoginKind>(),
  /** The login was bound to a member, by an SMS code or by the mobile number that WeChat knows. */
  bound: createNews<'sms' | 'wechat'>(),
  /** The token was renewed. */
  refreshed: createNews(),
  loggedOut: createNews<{ isTokenInvalid: boolean }>(),
  /** The member's account was deleted, so listeners have to delete what the phone has stored about them. */
  deleted: createNews(),
}
