import { onShow } from '@dcloudio/uni-app'
import { watch } from 'vue'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { isApp } from '@/platform/build'
import { useUserStore } from '@/store/modules/user'

/**
 * Closes the page when the customer is logged out. In the phone app, the login page may be opening above it at that
 * moment. There, this page closes only when it shows again, unless the customer has logged in meanwhile.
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
