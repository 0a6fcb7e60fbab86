import type { InjectionKey } from 'vue'
import { onReady } from '@dcloudio/uni-app'
import { inject, provide } from 'vue'
import { isApp } from '@/platform/build'
import { IN_PART } from '../page/in-part'
import { useLogin } from './use-login'

const LOGIN: InjectionKey<ReturnType<typeof useLogin>> = Symbol('login')

/** For a page with tabs: components in the tabs use the page's login card, which covers the whole screen. */
export function provideLogin() {
  const login = useLogin()
  provide(LOGIN, login)
  return login
}

/**
 * For a page that only members can use. Asks a guest to log in, but only once, when the page opens. The page needs a
 * login button for a guest who comes back without a login, such as that of `LoadState` or `qor-list`. Its answers have
 * to be loaded with `forMembers`.
 */
export function useMemberPage() {
  const login = provideLogin()
  onReady(() => {
    if (!login.isMember.value)
      login.handleLogin()
  })
  return login
}

/** For components with a login button. In the mini program, all of them open the page's login card if there is one. */
export function usePageLogin() {
  // In a tab or a sheet, the card would cover only that part, and disappear with it: there, the page has to contain it.
  const drawsCard = !isApp && !inject(IN_PART, false)
  return { ...(inject(LOGIN, null) ?? useLogin()), drawsCard }
}
