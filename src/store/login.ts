import { isApp } from '@/platform/build'
import { getCurrentRoute } from '@/utils/current-page'
import { inTime } from '@/utils/in-time'
import { openPage } from '@/utils/navigation'
import { oneAtATime } from '@/utils/one-at-a-time'
import { readPrivacyAgreement } from '@/utils/privacy'
import { loginNews } from './login-news'
import { useUserStore } from './modules/user'

const LOGIN_PAGE = '/pages/subpackages/login/index'
/** For who has logged in by another account and has no mobile number yet. */
export const BIND_MOBILE_PAGE = '/pages/subpackages/login/bind-mobile/index?type=new'
/** The host never answers for a page that something keeps from opening. */
const LONGEST_OPENING = 10_000

const openAlone = oneAtATime()
let silentLogin: Promise<boolean> | undefined
loginNews.loggedOut.listen(() => void (silentLogin = undefined))

/** Opens the login page in the phone app; logs in silently in the mini program, false when that found no member. */
export async function loginByPlatform(): Promise<boolean> {
  if (isApp) {
    if (!getCurrentRoute()?.includes('login'))
      openLoginPage()
    return true
  }

  const [, agreed] = await readPrivacyAgreement()
  if (!agreed) {
    const error = new Error('未同意隐私政策')
    console.error(error)
    throw error
  }
  return loginByWechat()
}

/** For who has agreed to the privacy policy; false when there is no member. Who asks while it is under way waits for the same answer. */
export async function loginByWechat() {
  const login = silentLogin ??= useUserStore().loginForMini()
  const found = await login
  if (silentLogin === login)
    silentLogin = undefined
  return found
}

/** Not by `navigate`: a page whose first call is refused has often been opened by a tap just before. */
function openLoginPage() {
  openAlone(LOGIN_PAGE, () => inTime(openPage(LOGIN_PAGE), LONGEST_OPENING, '登录页未打开')).catch(console.error)
}

export async function logoutSafely(options?: { isTokenInvalid?: boolean }): Promise<void> {
  await useUserStore().logout(options).catch(console.error)
}

/** After a service did not take the token, or asked for one. */
export async function askForLogin(): Promise<void> {
  const { isLogin, getIsLoggingOut } = useUserStore()
  if (isLogin)
    await logoutSafely({ isTokenInvalid: true })
  // A guest has nothing to forget, and who has just logged out wants no login page.
  else if (isApp && !getIsLoggingOut())
    await loginByPlatform()
}

export async function relogin(): Promise<void> {
  await logoutSafely()
  await loginByPlatform().catch(console.error)
}

export async function forceRefreshToken(): Promise<void> {
  await useUserStore().checkToken({ force: true }).catch(console.error)
}
