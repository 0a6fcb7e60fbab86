import { useUserStore } from '@/store/modules/user'
import { closeLoginPages, openBindPage } from './login-pages'

/**
 * After a login: back to who asked for it, or on to the binding page for an account without a number.
 * Stays, and says false, when nobody is logged in: a logout or another login was in the way.
 */
export function leaveLogin(account?: 'wechat' | 'apple'): boolean {
  const { hasUserInfo, isStayingLoggedIn } = useUserStore()
  if (!isStayingLoggedIn())
    return false
  if (hasUserInfo || !account)
    closeLoginPages()
  else
    openBindPage(account)
  return true
}
