import type { BindingAnswer, LoginKind, LoginPayload } from '@/api/login'
import { defineStore, storeToRefs } from 'pinia'
import { computed, nextTick, ref, shallowRef } from 'vue'
import { postBindMobile, postLogin, postLogout, postMiniProgramMember } from '@/api/login'
import { SourceType } from '@/constants/login'
import { getPlatformName } from '@/platform/build'
import { getPushClientId } from '@/platform/push'
import { stillWanted } from '@/utils/late-answers'
import { whileLoading } from '@/utils/loading'
import { safeStringify, setReportUser } from '@/utils/report'
import { logFailure } from '@/utils/report/log-failure'
import { blankSecrets } from '@/utils/report/secrets'
import { isRefusal } from '@/utils/request/failure'
import { tellNoAnswer } from '@/utils/request/toasts'
import { loginNews } from '../login-news'
import { createTokenRefresh } from '../token-refresh'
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
  uid?: string | number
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

/** Who the user is. A login without user info is not bound to a member yet. */
export const useUserStore = defineStore('user', () => {
  const tokenStore = useTokenStore()
  const { token, refreshToken, tokenExpireTime, refreshTokenExpireTime } = storeToRefs(tokenStore)
  const userInfo = shallowRef<UserInfoRecord | null>(null)
  const wasCreated = ref(false)

  const isLogin = computed(() => Boolean(token.value))
  const hasUserInfo = computed(() => Boolean(userInfo.value?.id))
  /** Only members can buy, like and save favourites. In the mini program, a login by WeChat may have no member yet. */
  const isMember = computed(() => isLogin.value && hasUserInfo.value)
  const isNewUser = computed(() => wasCreated.value)

  /** The login, binding, registration or logout under way. */
  let operation: symbol | null = null
  let pendingLogout: Promise<void> | null = null
  let endedLogins = 0
  /** Logouts that are under way or have just ended. */
  let recentLogouts = 0

  const { checkToken, untilRefreshed } = createTokenRefresh(() => void logout({ isTokenInvalid: true }))

  /** Runs `work` as the current `operation`. A logout that has taken its place meanwhile is not cleared at the end. */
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

  /** Whether the customer is logged in and no logout is under way. */
  const isStayingLoggedIn = () => isLogin.value && !pendingLogout

  /** For late answers: the returned function tells whether the login is still the same. Its token may be a new one. */
  const watchLogin = () => stillWanted(() => endedLogins)

  /**
   * Logs in and returns the member's id, or null if the login has no member yet. Does nothing, and returns undefined,
   * if the customer is already logged in or another operation is under way.
   */
  const login = (payload: LoginPayload, kind: LoginKind) => loginWith(async () => payload, kind, '登录中')

  async function loginWith(getPayload: () => Promise<LoginPayload>, kind: LoginKind, sign: string): Promise<string | null | undefined> {
    if (operation || isLogin.value)
      return undefined
    return occupy(async () => {
      const answer = await whileLoading(async () => requestLogin(await getPayload(), kind), sign)
      if (isLogin.value)
        return undefined
      tokenStore.keep(answer.token_info)
      const memberId = keepUser(answer)
      if (memberId)
        await loginNews.loggedIn.tell(kind)
      return memberId
    })
  }

  async function requestLogin(payload: LoginPayload, kind: LoginKind) {
    try {
      const body = { ...payload, ...describeCaller(), source_platform: getPlatformName(), getui_cid: getPushClientId() }
      return await postLogin(kind, body)
    }
    catch (error) {
      logFailure('登录失败', error)
      throw new LoginError(error, safeStringify(error, blankSecrets))
    }
  }

  /**
   * Logs in silently with WeChat. Returns false if the login has no member yet, but true after an error. Shows one
   * loading indicator until both WeChat and the service have answered, because a second one would replace a toast that
   * the page has shown meanwhile.
   */
  async function loginForMini(): Promise<boolean> {
    try {
      return await loginWith(askWechat, 'wechat', '登录中...') !== null
    }
    catch (error) {
      console.error(error)
      return true
    }
  }

  /** Binds the login to a mobile number, and so to a member. */
  async function bindMobile(payload: { mobile: string, code: string }): Promise<void> {
    try {
      await bindMember(() => postBindMobile({ ...payload, ...describeCaller() }))
      await loginNews.bound.tell('sms')
    }
    catch (error) {
      logFailure('绑定手机号失败', error)
      throw new LoginError(error, '绑定失败')
    }
  }

  /** Binds the login to the mobile number from WeChat. `phone` is what WeChat's phone-number button returns. */
  async function registerMemberForMini(phone: { code: string, encryptedData: string, iv: string }): Promise<void> {
    try {
      await bindMember(async () => {
        const { code } = await askWechat()
        const { city, province, source_type } = describeCaller()
        return postMiniProgramMember({ ...phone, js_code: code, city, province, source_type })
      })
      await loginNews.bound.tell('wechat')
    }
    catch (error) {
      logFailure('注册失败', error)
      throw error
    }
  }

  async function bindMember(call: () => Promise<BindingAnswer>) {
    await untilRefreshed()
    if (operation)
      throw new Error('另一个登录操作正在进行')
    await occupy(async () => {
      const isSameLogin = watchLogin()
      const answer = await call()
      if (!isSameLogin() || !keepUser(answer))
        throw new Error('注册失败')
      if (answer.token_info)
        tokenStore.keep(answer.token_info)
    })
  }

  /**
   * Ends the login with the service first; if that fails, a member stays logged in. `isTokenInvalid` means that a
   * service has refused the token: the login ends at once, and only on the phone.
   */
  async function logout({ isTokenInvalid = false } = {}): Promise<void> {
    if (!isTokenInvalid) {
      await untilRefreshed()
      await (operation ? pendingLogout : leave(endLogin))
    }
    else if (isLogin.value) {
      await leave(() => forgetLogin({ isTokenInvalid }))
    }
  }

  /** Ends the login of a deleted member only on the phone, because the service has no login left to end. */
  async function forgetDeletedMember() {
    await leave(() => forgetLogin({ isTokenInvalid: false }))
    await loginNews.deleted.tell()
  }

  async function leave(work: () => Promise<void>) {
    recentLogouts++
    try {
      await (pendingLogout = occupy(work))
    }
    finally {
      pendingLogout = null
      setTimeout(() => recentLogouts--, 500)
    }
  }

  async function endLogin() {
    const isSameLogin = watchLogin()
    try {
      await postLogout()
    }
    catch (error) {
      // The service has refused the token, and that has already ended the login.
      if (!isSameLogin())
        return
      logFailure('退出登录失败', error)
      // A login without a member ends all the same: nothing is lost with it, and it would prevent every other login.
      if (hasUserInfo.value)
        throw error
    }
    if (isSameLogin())
      await forgetLogin({ isTokenInvalid: false })
  }

  async function forgetLogin(reason: { isTokenInvalid: boolean }) {
    endedLogins++
    userInfo.value = null
    setReportUser()
    tokenStore.clearToken()
    await nextTick()
    await loginNews.loggedOut.tell(reason)
  }

  /** Stores the member from an answer and returns their id, or null if the login has no member. */
  function keepUser({ member, avatar, score, uid, is_new_user }: BindingAnswer) {
    if (!member)
      return null
    const { member_id: id, name: username, mobile } = member
    userInfo.value = { id, username, avatar, mobile, score, uid }
    setReportUser({ id, uid })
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
    isMember,
    isNewUser,
    login,
    loginForMini,
    bindMobile,
    registerMemberForMini,
    logout,
    forgetDeletedMember,
    checkToken,
    isStayingLoggedIn,
    getIsLoggingOut: () => recentLogouts > 0,
    updateUserInfo,
    updateScore: (score: number) => changeUser({ score }),
    updateUsername: (username: string) => changeUser({ username }),
    updateMemberJoinStatus: (isJoinMember: boolean) => changeUser({ isJoinMember }),
  }
}, {
  persist: {
    serializer: {
      serialize: JSON.stringify,
      // The saved text contains the token too, but that is restored by its own store.
      deserialize: text => ({ userInfo: JSON.parse(text).userInfo }),
    },
  },
})

/** Gets the code that identifies the user. WeChat needs the network for it, so an error counts as a lost connection. */
async function askWechat() {
  try {
    const { code } = await uni.login({ provider: 'weixin' })
    return { code }
  }
  catch (error) {
    tellNoAnswer()
    throw error
  }
}

/** Describes the phone and where it is, for the login requests. */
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
