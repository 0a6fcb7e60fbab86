import type { Member } from './members'
import { randomUUID } from 'node:crypto'
import { Refusal, StatusAnswer } from '../refusals'

interface Login {
  /** Nobody yet while the login is not bound to a mobile number. */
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

/** Who is logged in, with tokens that run out and are renewed as the real ones are. */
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

  /** The login of a token: none without a token, 401 for an unknown one, 432 for one that ran out. */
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
    /** Seconds that the tokens given from now on live; a test may shorten them. */
    lifetimes,
    open: (login: Login) => issue(login),
    loginOf,
    /** A new pair. The old one lives on for its time: the answer may get lost on the way. */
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
    /** Ends every login of a member who is no more. */
    forget: (member: Member) => void (pairs = pairs.filter(({ login }) => login.member !== member)),
    /** Lets every token run out now; the refresh tokens stay good. */
    expireAll: () => pairs.forEach(pair => pair.expiresAt = 0),
    /** Forgets every login, as the service does when it withdraws tokens. */
    revokeAll: () => void (pairs = []),
  }
}
