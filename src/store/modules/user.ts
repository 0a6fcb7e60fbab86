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
  /** May buy, like and collect; in the mini program WeChat's own login alone makes nobody a member. */
  const isMember = computed(() => isLogin.value && hasUserInfo.value)
  const isNewUser = computed(() => wasCreated.value)

  /** The login, binding, registration or logout under way. */
  let operation: symbol | null = null
  let pendingLogout: Promise<void> | null = null
  let endedLogins = 0
  /** Logouts that are under way or have just ended. */
  let recentLogouts = 0

  const { checkToken, untilRefreshed } = createTokenRefresh(() => void logout({ isTokenInvalid: true }))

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

  /** Whether somebody is logged in whom no logout is about to log out. */
  const isStayingLoggedIn = () => isLogin.value && !pendingLogout

  /** For answers that come late: a renewed token is the same login, the next member's is not. */
  const watchLogin = () => stillWanted(() => endedLogins)

  /** The member's id; null when the login has no member yet; nothing when there was nothing to do. */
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

  /** One sign for WeChat's answer and the service's: a second one would take the place of what a page has said meanwhile. */
  async function loginForMini(): Promise<boolean> {
    try {
      return await loginWith(askWechat, 'wechat', '登录中...') !== null
    }
    catch (error) {
      console.error(error)
      return true
    }
  }

  /** Gives the login a mobile number, and with it a member. */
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

  /** Takes what WeChat's phone-number button gives. */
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

  /** Ends the login with the service first; when that fails, a member stays logged in. A token that it refuses is dropped at once. */
  async function logout({ isTokenInvalid = false } = {}): Promise<void> {
    if (!isTokenInvalid) {
      await untilRefreshed()
      await (operation ? pendingLogout : leave(endLogin))
    }
    else if (isLogin.value) {
      await leave(() => forgetLogin({ isTokenInvalid }))
    }
  }

  /** The member is gone: there is no login left to end with the service. */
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
      // Refused for its token, which has ended the login already.
      if (!isSameLogin())
        return
      logFailure('退出登录失败', error)
      // A login without a member has nothing to lose, and would stand in the way of every other one.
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

  /** The member's id; null when the login has no member. */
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
      // The record repeats the token, which comes back from its own store.
      deserialize: text => ({ userInfo: JSON.parse(text).userInfo }),
    },
  },
})

/** The code that stands for the mini program's user; WeChat has to get it over the network. */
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
