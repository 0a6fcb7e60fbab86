import { postTokenRefresh } from '@/api/login'
import { stillWanted } from '@/utils/late-answers'
import { logFailure } from '@/utils/report/log-failure'
import { isRefusal } from '@/utils/request/failure'
import { loginNews } from './login-news'
import { useTokenStore } from './modules/token'

/** Renews the token when due. If the service refuses, the login ends; after other errors, the next call tries again. */
export function createTokenRefresh(endLogin: () => void) {
  const tokens = useTokenStore()
  let pending: Promise<void> | null = null
  /** The refresh token with which the last refresh failed. The customer is told only the first time. */
  let failedToken: string | null = null

  /** Renews the token if that is due or `force` is set, and usually waits for it. Doesn't reject if that fails. */
  async function checkToken({ force = false } = {}): Promise<void> {
    const need = tokens.getNeed(force)
    if (need === 'login')
      endLogin()
    if (need !== 'refresh')
      return
    pending ??= refresh().finally(() => pending = null)
    // While the user centre doesn't answer, requests go on with a token that is still valid, instead of all waiting.
    const canPass = !force && failedToken === tokens.refreshToken && !tokens.hasRunOut()
    if (!canPass)
      await pending
  }

  async function refresh() {
    const sentToken = tokens.refreshToken
    const isSameLogin = stillWanted(() => tokens.refreshToken)
    try {
      const info = await postTokenRefresh({
        refresh_token: sentToken,
        device_id: uni.getDeviceInfo().deviceId,
      }, failedToken !== sentToken)
      failedToken = null
      if (!isSameLogin())
        return
      tokens.keep(info)
      await loginNews.refreshed.tell()
    }
    catch (error) {
      failedToken = sentToken
      logFailure('刷新Token失败', error)
      if (isRefusal(error) && isSameLogin())
        endLogin()
    }
  }

  return { checkToken, untilRefreshed: async () => pending }
}
