import type { Member } from './members'
import { randomUUID } from 'node:crypto'
import { Refusal, StatusAnswer } from '../refusals'

interface Login {
  /** Missing until the login is bound to a mobile number. */
  member?: Member
  /** The WeChat or Apple account that logged in. */
  account?: string
}

interface TokenPair {
  login: Login
  token: string
  refreshToken: string
  expiresAt: number
  refreshExpiresAt: number
}

const refused = () => new StatusAnswer(401, '登录已失效，请重新登录')

/** Keeps who is logged in. Tokens expire and are renewed, like those of the real services. */
export function createSessions() {
  let pairs: TokenPair[] = []
  const lifetimes = { token: 7200, refreshToken: 30 * 86400 }

  function issue(login: Login) {
    const pair = {
      login,
      token: randomUUID(),
      refreshToken: randomUUID(),
      expiresAt: Date.now() + lifetimes.token * 1000,
      refreshExpiresAt: Date.now() + lifetimes.refreshToken * 1000,
    }
    pairs.push(pair)
    return {
      token_type: 'Bearer',
      token: pair.token,
      refresh_token: pair.refreshToken,
      expires_in: lifetimes.token,
      refresh_token_expires_in: lifetimes.refreshToken,
    }
  }

  const byHeader = (authorization?: string) =>
    pairs.find(({ token }) => authorization === `Bearer ${token}`)

  /** The login that belongs to a token, if one was sent. Answers 401 to an unknown token, and 432 to an expired one. */
  function loginOf(authorization?: string) {
    if (!authorization)
      return undefined
    const pair = byHeader(authorization)
    if (!pair)
      throw refused()
    if (pair.expiresAt < Date.now())
      throw new StatusAnswer(432, '登录已过期')
    return pair.login
  }

  return {
    /** How long new tokens are valid, in seconds. A test may shorten it. */
    lifetimes,
    open: (login: Login) => issue(login),
    loginOf,
    /** Issues a new pair of tokens. The old pair stays valid until it expires, because the answer may get lost. */
    refresh(refreshToken: string) {
      const pair = pairs.find(one => one.refreshToken === refreshToken)
      if (!pair || pair.refreshExpiresAt < Date.now())
        throw new Refusal('登录已失效，请重新登录', '401001')
      return issue(pair.login)
    },
    close(authorization?: string) {
      const login = loginOf(authorization)
      pairs = pairs.filter(pair => pair.login !== login)
    },
    /** Ends all logins of a member who has deleted their account. */
    forget: (member: Member) => void (pairs = pairs.filter(({ login }) => login.member !== member)),
    /** Makes all tokens expire now, but leaves the refresh tokens valid. */
    expireAll: () => pairs.forEach(pair => pair.expiresAt = 0),
    /** Forgets every login, as the service does when it withdraws tokens. */
    revokeAll: () => void (pairs = []),
  }
}
