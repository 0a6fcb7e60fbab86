import { onReady } from '@dcloudio/uni-app'
import { useLogin } from './use-login'

/**
 * For a page that only members can use. It asks a guest to log in once, when it opens; who comes back without a login
 * finds the page with its own way in, as `LoadState` and `qor-list` have one. Its answers are `forMembers`.
 */
export function useMemberPage() {
  const login = useLogin()
  onReady(() => {
    if (!login.isMember.value)
      login.handleLogin()
  })
  return login
}
