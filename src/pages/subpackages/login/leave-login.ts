import { useUserStore } from '@/store/modules/user'
import { closeLoginPages, openBindPage } from './login-pages'

/**
 * Goes back to the page that asked for the login, or on to the binding page if a WeChat or Apple account has no mobile
 * number yet. Returns false and stays if nobody is logged in, because a logout or another login was under way.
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
