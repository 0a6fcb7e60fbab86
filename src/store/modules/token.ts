import type { TokenInfo } from '@/api/login'
import dayjs from 'dayjs'
import { defineStore } from 'pinia'
import { ref } from 'vue'

export type { TokenInfo }

/** What a call has to wait for: nothing, a refresh, or a new login. */
export type TokenNeed = 'nothing' | 'refresh' | 'login'

const isToday = (moment: number) => dayjs(moment).isSame(Date.now(), 'day')
const momentAfter = (seconds?: number) => seconds ? Date.now() + seconds * 1000 : null

/** The token pair of the login; moments in epoch milliseconds. */
export const useTokenStore = defineStore('token', () => {
  /** Type and token, as the "Authorization" header takes them. */
  const token = ref<string | null>(null)
  const refreshToken = ref<string | null>(null)
  const tokenExpireTime = ref<number | null>(null)
  const refreshTokenExpireTime = ref<number | null>(null)
  const updatedAt = ref<number | null>(null)

  function setToken(newToken: string, newRefreshToken: string) {
    token.value = newToken
    refreshToken.value = newRefreshToken
    updatedAt.value = Date.now()
  }

  /** Takes lifetimes in seconds. */
  function setTokenExpireTime(tokenLifetime?: number, refreshTokenLifetime?: number) {
    tokenExpireTime.value = momentAfter(tokenLifetime)
    refreshTokenExpireTime.value = momentAfter(refreshTokenLifetime)
  }

  function keep(info: TokenInfo) {
    setToken(`${info.token_type} ${info.token}`, info.refresh_token)
    setTokenExpireTime(info.expires_in, info.refresh_token_expires_in)
  }

  function clearToken() {
    for (const field of [token, refreshToken, tokenExpireTime, refreshTokenExpireTime, updatedAt])
      field.value = null
  }

  /** Tells what a call has to wait for. A token is renewed when it expires, but also on each new calendar day. */
  function getNeed(force = false): TokenNeed {
    if (!token.value || !refreshToken.value)
      return 'nothing'
    if (force || (updatedAt.value && !isToday(updatedAt.value)))
      return 'refresh'
    if (tokenExpireTime.value && Date.now() < tokenExpireTime.value)
      return 'nothing'
    if (!refreshTokenExpireTime.value)
      return 'nothing'
    if (Date.now() >= refreshTokenExpireTime.value)
      return 'login'
    return tokenExpireTime.value ? 'refresh' : 'nothing'
  }

  /** Whether the token has expired. One without a known lifetime is valid until a service refuses it. */
  const hasRunOut = () => tokenExpireTime.value !== null && Date.now() >= tokenExpireTime.value

  return {
    token,
    refreshToken,
    tokenExpireTime,
    refreshTokenExpireTime,
    updatedAt,
    setToken,
    setTokenExpireTime,
    keep,
    clearToken,
    getNeed,
    hasRunOut,
  }
}, { persist: true })
