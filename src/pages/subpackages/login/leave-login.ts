import { useUserStore } from '@/store/modules/user'
import { closeLoginPages, openBindPage } from './login-pages'

/**
 * After a login, given its answer: back to who asked for it, or on to the binding page for an account without a number.
 * Stays, and says false, when nobody is logged in: a logout or another login was in the way.
 */
export function leaveLogin(memberId: string | null | void, account?: 'wechat' | 'apple'): boolean {
  const { isLogin, hasUserInfo, getIsLoggingOut } = useUserStore()
  const hasLogin = hasUserInfo || memberId === null || (isLogin && !getIsLoggingOut())
  if (!hasLogin)
    return false
  if (hasUserInfo || !account)
    closeLoginPages()
  else
    openBindPage(account)
  return true
}
