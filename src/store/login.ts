import { isApp } from '@/platform/build'
import { getCurrentRoute } from '@/utils/current-page'
import { inTime } from '@/utils/in-time'
import { inTurn } from '@/utils/in-turn'
import { openPage } from '@/utils/navigation'
import { oneAtATime } from '@/utils/one-at-a-time'
import { readPrivacyAgreement } from '@/utils/privacy'
import { loginNews } from './login-news'
import { useUserStore } from './modules/user'

const LOGIN_PAGE = '/pages/subpackages/login/index'
/** For customers who have logged in with another service's account, such as WeChat's, and have no mobile number yet. */
export const BIND_MOBILE_PAGE = '/pages/subpackages/login/bind-mobile/index?type=new'
/** The longest wait for the login page, in ms. If something keeps it from opening, the page host never answers. */
const LONGEST_OPENING = 10_000

const openAlone = oneAtATime()
let silentLogin: Promise<boolean> | undefined
loginNews.loggedOut.listen(() => void (silentLogin = undefined))

/**
 * Opens the login page in the phone app, and logs in silently in the mini program. Returns false only if that login has
 * no member yet.
 */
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

/**
 * Logs in silently in the mini program. Returns false only if the login has no member yet. Only for a customer who has
 * agreed to the privacy policy. Calls at the same time share one login.
 */
export async function loginByWechat() {
  const login = silentLogin ??= useUserStore().loginForMini()
  const found = await login
  if (silentLogin === login)
    silentLogin = undefined
  return found
}

/**
 * Doesn't use `navigate`, which opens nothing within 300 ms of the last tap: that tap has often opened the page whose
 * first request was refused.
 */
function openLoginPage() {
  openAlone(LOGIN_PAGE, () => inTurn(() => inTime(openPage(LOGIN_PAGE), LONGEST_OPENING, '登录页未打开'))).catch(console.error)
}

export async function logoutSafely(options?: { isTokenInvalid?: boolean }): Promise<void> {
  await useUserStore().logout(options).catch(console.error)
}

/** Called when a service has refused the token or asks for one. Ends the login; the phone app opens the login page. */
export async function askForLogin(): Promise<void> {
  const { isLogin, getIsLoggingOut } = useUserStore()
  if (isLogin)
    await logoutSafely({ isTokenInvalid: true })
  // A guest has no login to end. A customer who has just logged out doesn't want to see the login page.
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
