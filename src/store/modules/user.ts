import type { LoginAnswer, LoginKind, LoginPayload, TokenInfo } from '@/api/login'
import { defineStore, storeToRefs } from 'pinia'
import { computed, nextTick, ref, shallowRef } from 'vue'
import { postBindMobile, postLogin, postLogout, postMiniProgramMember, postTokenRefresh } from '@/api/login'
import { SourceType } from '@/constants/login'
import { getPlatformName, isApp } from '@/platform/build'
import { getPushClientId } from '@/platform/push'
import { safeStringify, setReportUser } from '@/utils/report'
import { blankSecrets } from '@/utils/report/secrets'
import { isRefusal } from '@/utils/request/failure'
import { loginByPlatform, logoutSafely } from '../login'
import { followBinding, followLogin, followLogout, followRefresh, forgetCustomer } from '../login-transitions'
import { useLocationStore } from './location'
import { useTokenStore } from './token'

export type { LoginKind } from '@/api/login'

export interface UserInfoRecord {
  /** The member's id. */
  id: string
  username: string
  avatar: string
  mobile: string
  /** Points. */
  score: number
  uid: string
  isJoinMember?: boolean
  memberRankId?: number
}

/** A login or a binding that failed. */
export class LoginError extends Error {
  readonly isRefusal: boolean

  constructor(failure: unknown, message?: string) {
    super(message)
    this.isRefusal = isRefusal(failure)
  }
}

const LOGIN_NAMES: Record<LoginKind, string> = {
  sso: '一键登录',
  sms: '手机短信登录',
  wechat: '微信登录',
  apple: '苹果登录',
}

/** Who the user is. A login without user info is not bound to a member yet. */
export const useUserStore = defineStore('user', () => {
  const tokenStore = useTokenStore()
  const { token, refreshToken, tokenExpireTime, refreshTokenExpireTime } = storeToRefs(tokenStore)
  const userInfo = shallowRef<UserInfoRecord | null>(null)
  const wasCreated = ref(false)

  const isLogin = computed(() => Boolean(token.value))
  const hasUserInfo = computed(() => Boolean(userInfo.value?.id))
  const isNewUser = computed(() => wasCreated.value)

  /** The login, binding, registration or logout under way. */
  let operation: symbol | null = null
  let pendingRefresh: Promise<void> | null = null
  /** Every call tries a failed refresh again; the customer reads of it once. */
  let isRefreshFailing = false
  let pendingLogout: Promise<void> | null = null
  let loggingOut = false
  let endedLogins = 0
  let logoutTimer: ReturnType<typeof setTimeout> | undefined

  /** A logout may push another operation aside, which then releases nothing. */
  async function occupy<Result>(work: () => Promise<Result>): Promise<Result> {
    const own = operation = Symbol('login operation')
    try {
      return await work()
    }
    finally {
      if (operation === own)
        operation = null
    }
  }

  /** For answers that come late: tells whether the login is still the same, not gone and nobody else's. */
  function watchLogin() {
    const ended = endedLogins
    return () => endedLogins === ended
  }

  /** The member's id; null when the login has no member yet; nothing when there was nothing to do. */
  async function login(payload: LoginPayload, kind: LoginKind): Promise<string | null | undefined> {
    if (operation || isLogin.value)
      return undefined
    return occupy(async () => {
      const answer = await requestLogin(payload, kind)
      if (isLogin.value)
        return undefined
      keepToken(answer.token_info)
      const memberId = keepUser(answer)
      if (memberId)
        await followLogin(LOGIN_NAMES[kind])
      return memberId
    })
  }

  async function requestLogin(payload: LoginPayload, kind: LoginKind) {
    uni.showLoading({ title: '登录中' })
    try {
      const body = { ...payload, ...describeCaller(), source_platform: getPlatformName(), getui_cid: getPushClientId() }
      const answer = await postLogin(kind, body)
      if (!answer.token_info)
        throw new Error('登录信息缺失')
      uni.hideLoading()
      return answer
    }
    catch (error) {
      // In the mini program this would take the client's toast away as well.
      if (isApp)
        uni.hideLoading()
      logFailure('登录失败', error)
      throw new LoginError(error, safeStringify(error, blankSecrets))
    }
  }

  async function loginForMini(): Promise<boolean> {
    if (operation)
      return true
    uni.showLoading({ title: '登录中...' })
    try {
      const { code } = await uni.login({ provider: 'weixin' })
      const memberId = await login({ code }, 'wechat')
      uni.hideLoading()
      return memberId !== null
    }
    catch (error) {
      console.error(error)
      setTimeout(() => uni.hideLoading(), 3000)
      return true
    }
  }

  /** Gives the login a mobile number, and with it a member. */
  async function bindMobile(payload: { mobile: string, code: string }): Promise<void> {
    try {
      await bindMember(() => postBindMobile({ ...payload, ...describeCaller() }))
      await followBinding('mp_zava_login_result', { login_type: '绑定手机号登录' })
    }
    catch (error) {
      logFailure('绑定手机号失败', error)
      throw new LoginError(error, '绑定失败')
    }
  }

  /** Takes what WeChat's phone-number button gives. */
  async function registerMemberForMini(phone: { code: string, encryptedData: string, iv: string }): Promise<void> {
    try {
      await bindMember(async () => {
        const { code } = await uni.login({ provider: 'weixin' })
        const { city, province, source_type } = describeCaller()
        return postMiniProgramMember({ ...phone, js_code: code, city, province, source_type })
      })
      await followBinding('mp_zava_register_result')
    }
    catch (error) {
      logFailure('注册失败', error)
      throw error
    }
  }

  async function bindMember(call: () => Promise<LoginAnswer>) {
    await pendingRefresh
    if (operation)
      throw new Error('另一个登录操作正在进行')
    await occupy(async () => {
      const isSameLogin = watchLogin()
      const answer = await call()
      if (!isSameLogin() || !keepUser(answer))
        throw new Error('注册失败')
      if (answer.token_info)
        keepToken(answer.token_info)
    })
  }

  /**
   * Ends the login with the service first; when that fails, nothing changes.
   * A token that the service refuses is dropped at once, and the phone app asks for a new login.
   */
  async function logout({ isTokenInvalid = false } = {}): Promise<void> {
    if (!isTokenInvalid) {
      await pendingRefresh
      await (operation ? pendingLogout : leave(endLogin))
    }
    else if (isLogin.value) {
      await leave(() => forgetLogin(isApp))
    }
    // A guest has nothing to forget, and who has just logged out wants no login page.
    else if (isApp && !loggingOut) {
      await loginByPlatform()
    }
  }

  async function leave(work: () => Promise<void>) {
    clearTimeout(logoutTimer)
    loggingOut = true
    try {
      await (pendingLogout = occupy(work))
    }
    finally {
      pendingLogout = null
      logoutTimer = setTimeout(() => loggingOut = false, 500)
    }
  }

  async function endLogin() {
    const isSameLogin = watchLogin()
    try {
      await postLogout()
    }
    catch (error) {
      // Refused for its token, which has ended the login already.
      if (!isSameLogin())
        return
      logFailure('退出登录失败', error)
      throw error
    }
    if (isSameLogin())
      await forgetLogin()
  }

  async function forgetLogin(openLogin = false) {
    endedLogins++
    userInfo.value = null
    setReportUser()
    tokenStore.clearToken()
    await nextTick()
    forgetCustomer()
    if (openLogin)
      await loginByPlatform()
    await followLogout()
  }

  /** Settles when the token is as good as it gets: a refresh that is due or under way is over. */
  async function checkToken({ force = false } = {}): Promise<void> {
    const need = tokenStore.getNeed(force)
    if (need === 'login')
      logoutSafely({ isTokenInvalid: true })
    if (need === 'refresh')
      await (pendingRefresh ??= refresh().finally(() => pendingRefresh = null))
  }

  /** Only the service's own no ends the login: without a network the next call tries again. */
  async function refresh() {
    const sentToken = refreshToken.value
    try {
      const tokenInfo = await postTokenRefresh({
        refresh_token: sentToken,
        device_id: uni.getDeviceInfo().deviceId,
      }, !isRefreshFailing)
      isRefreshFailing = false
      if (refreshToken.value !== sentToken)
        return
      keepToken(tokenInfo)
      await followRefresh()
    }
    catch (error) {
      isRefreshFailing = !isRefusal(error)
      logFailure('刷新Token失败', error)
      if (refreshToken.value === sentToken && isRefusal(error))
        logoutSafely({ isTokenInvalid: true })
    }
  }

  function keepToken(info: TokenInfo) {
    tokenStore.setToken(`${info.token_type} ${info.token}`, info.refresh_token)
    tokenStore.setTokenExpireTime(info.expires_in, info.refresh_token_expires_in)
  }

  /** The member's id; null when the login has no member. */
  function keepUser({ member, avatar, score, uid, is_new_user }: LoginAnswer) {
    if (!member?.member_id)
      return null
    const id = String(member.member_id)
    userInfo.value = { id, username: member.name, avatar, mobile: member.mobile, score, uid }
    setReportUser({ id, uid: String(uid) })
    wasCreated.value = Boolean(is_new_user)
    return id
  }

  function updateUserInfo(record: UserInfoRecord) {
    userInfo.value = record
  }

  function changeUser(change: Partial<UserInfoRecord>) {
    if (userInfo.value)
      userInfo.value = { ...userInfo.value, ...change }
  }

  return {
    userInfo,
    token,
    refreshToken,
    tokenExpireTime,
    refreshTokenExpireTime,
    isLogin,
    hasUserInfo,
    isNewUser,
    login,
    loginForMini,
    bindMobile,
    registerMemberForMini,
    logout,
    checkToken,
    getIsLoggingOut: () => loggingOut,
    updateUserInfo,
    updateScore: (score: number) => changeUser({ score }),
    updateUsername: (username: string) => changeUser({ username }),
    updateMemberJoinStatus: (isJoinMember: boolean) => changeUser({ isJoinMember }),
  }
}, {
  persist: {
    serializer: {
      serialize: JSON.stringify,
      // The record repeats the token, which comes back from its own store.
      deserialize: text => ({ userInfo: JSON.parse(text).userInfo }),
    },
  },
})

/** Who asks for a login, and from where. */
function describeCaller() {
  const { osName, deviceId } = uni.getDeviceInfo()
  const { location } = useLocationStore()
  return {
    device_type: osName,
    device_id: deviceId,
    source_type: SourceType.HL,
    ...(location && { latitude: String(location.latitude), longitude: String(location.longitude) }),
    province: location?.province,
    city: location?.city,
  }
}

function logFailure(text: string, failure: unknown) {
  console.error(text, failure instanceof Error ? failure : safeStringify(failure, blankSecrets))
}
