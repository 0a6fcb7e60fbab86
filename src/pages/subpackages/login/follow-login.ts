import { useUserStore } from '@/store/modules/user'
import { closeLoginPages, openBindPage } from './login-pages'

/**
 * Where a login leads: back to who asked for it, or on to the number that the account of another service lacks.
 * False when nobody is logged in: another login operation or a logout was in the way.
 */
export function followLogin(account?: 'wechat' | 'apple'): boolean {
  const { isLogin, hasUserInfo, getIsLoggingOut } = useUserStore()
  if (!hasUserInfo && (!isLogin || getIsLoggingOut()))
    return false
  if (hasUserInfo || !account)
    closeLoginPages()
  else
    openBindPage(account)
  return true
}
