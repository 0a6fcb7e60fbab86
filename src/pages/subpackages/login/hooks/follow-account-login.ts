import { useUserStore } from '@/store/modules/user'
import { closeLoginPages, openBindPage } from '../login-pages'

/** Where a login by WeChat or Apple leads: back, or on to the number that the account lacks. */
export function followAccountLogin(mode: 'wechat' | 'apple') {
  const { isLogin, hasUserInfo } = useUserStore()
  if (hasUserInfo)
    closeLoginPages()
  else if (isLogin)
    openBindPage(mode)
}
