import type { InjectionKey } from 'vue'
import { onReady } from '@dcloudio/uni-app'
import { inject, provide } from 'vue'
import { isApp } from '@/platform/build'
import { IN_PART } from '../page/in-part'
import { useLogin } from './use-login'

const LOGIN: InjectionKey<ReturnType<typeof useLogin>> = Symbol('login')

/** For a page with tabs: what these draw asks for the login by the page's card, which covers the whole screen. */
export function provideLogin() {
  const login = useLogin()
  provide(LOGIN, login)
  return login
}

/**
 * For a page that only members can use. It asks a guest to log in once, when it opens; who comes back without a login
 * finds the page with its own way in, as `LoadState` and `qor-list` have one. Its answers are `forMembers`.
 */
export function useMemberPage() {
  const login = provideLogin()
  onReady(() => {
    if (!login.isMember.value)
      login.handleLogin()
  })
  return login
}

/** For what such a page draws: in the mini program all ways in open the same card. */
export function usePageLogin() {
  // In a tab or a sheet it would cover only that, and go with it: there the page has to hold it.
  const drawsCard = !isApp && !inject(IN_PART, false)
  return { ...(inject(LOGIN, null) ?? useLogin()), drawsCard }
}
