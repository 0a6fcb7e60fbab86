import { onShow } from '@dcloudio/uni-app'
import { watch } from 'vue'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { isApp } from '@/platform/build'
import { useUserStore } from '@/store/modules/user'

/**
 * Closes a page whose customer is logged out. In the phone app the login may be opening above it at that moment: there
 * the page goes when it shows again, and stays for who has logged in meanwhile.
 */
export function useLeaveAtLogout() {
  const user = useUserStore()
  const { goBack } = usePageMoves()
  let wasLoggedOut = false

  watch(() => user.isLogin, (isLogin) => {
    wasLoggedOut = !isLogin
    if (wasLoggedOut && !isApp)
      goBack()
  })
  onShow(() => {
    if (wasLoggedOut)
      goBack()
  })
}
