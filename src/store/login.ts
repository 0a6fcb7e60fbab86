import { isApp } from '@/platform/build'
import { getCurrentRoute } from '@/utils/current-page'
import { openPage } from '@/utils/navigation'
import { readPrivacyAgreement } from '@/utils/privacy'
import { requestClient } from '@/utils/request/request'
import { useTokenStore } from './modules/token'
import { useUserStore } from './modules/user'

const LOGIN_PAGE = '/pages/subpackages/login/index'
let isOpeningLogin = false

/** Unlike a tap it is never dropped for following another one: a page's first call may find that the login is gone. */
async function openLoginPage() {
  if (isOpeningLogin || getCurrentRoute()?.includes('login'))
    return
  isOpeningLogin = true
  await openPage(LOGIN_PAGE)
  isOpeningLogin = false
}

/** Opens the login page in the phone app; logs in silently in the mini program, false when that found no member. */
export async function loginByPlatform(): Promise<boolean> {
  if (isApp) {
    openLoginPage()
    return true
  }

  const [, agreed] = await readPrivacyAgreement()
  if (!agreed) {
    const error = new Error('未同意隐私政策')
    console.error(error)
    throw error
  }
  return useUserStore().loginForMini()
}

export async function logoutSafely(options?: { isTokenInvalid?: boolean }): Promise<void> {
  try {
    await useUserStore().logout(options)
  }
  catch (error) {
    console.error(error)
  }
}

export async function relogin(): Promise<void> {
  await logoutSafely()
  try {
    await loginByPlatform()
  }
  catch (error) {
    console.error(error)
  }
}

export async function forceRefreshToken(): Promise<void> {
  try {
    await useUserStore().checkToken({ force: true })
  }
  catch (error) {
    console.error(error)
  }
}

requestClient.loginGuard = {
  getToken: () => useTokenStore().token,
  getMemberId: () => useUserStore().userInfo?.id,
  checkToken: () => useUserStore().checkToken(),
  forceRefreshToken,
  dropLogin: () => void logoutSafely({ isTokenInvalid: true }),
}
