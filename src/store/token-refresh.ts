import { postTokenRefresh } from '@/api/login'
import { stillWanted } from '@/utils/late-answers'
import { logFailure } from '@/utils/report/log-failure'
import { isRefusal } from '@/utils/request/failure'
import { loginNews } from './login-news'
import { useTokenStore } from './modules/token'

/** Renews the token when it is due. Only the service's own no ends the login: without a network the next call tries again. */
export function createTokenRefresh(endLogin: () => void) {
  const tokens = useTokenStore()
  let pending: Promise<void> | null = null
  /** The refresh token that got no answer last; the customer reads of it once. */
  let failedToken: string | null = null

  /** Settles when the token is as good as it gets: a refresh that is due or under way is over. */
  async function checkToken({ force = false } = {}): Promise<void> {
    const need = tokens.getNeed(force)
    if (need === 'login')
      endLogin()
    if (need !== 'refresh')
      return
    pending ??= refresh().finally(() => pending = null)
    // While the user centre doesn't answer, a token that still holds must not hold up every call.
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
