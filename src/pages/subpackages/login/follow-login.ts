import { useUserStore } from '@/store/modules/user'
import { closeLoginPages, openBindPage } from './login-pages'

/**
 * Where a login leads: back to who asked for it, or on to the number that the account of another service lacks.
 * Takes the store's answer. False when nobody is logged in: a logout or another login was in the way.
 */
export function followLogin(memberId: string | null | void, account?: 'wechat' | 'apple'): boolean {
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
