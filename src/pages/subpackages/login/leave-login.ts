import { useUserStore } from '@/store/modules/user'
import { closeLoginPages, openBindPage } from './login-pages'

/**
 * After a login: back to who asked for it, or on to the binding page for an account of another service that has no
 * number yet. Says false, and stays, when nobody is logged in: a logout or another login was in the way.
 */
export function leaveLogin(account?: 'wechat' | 'apple'): boolean {
  const user = useUserStore()
  if (!user.isStayingLoggedIn())
    return false
  if (account && !user.hasUserInfo)
    openBindPage(account)
  else
    closeLoginPages()
  return true
}
