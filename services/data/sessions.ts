import type { Member } from './members'
import { randomUUID } from 'node:crypto'
import { Refusal, StatusAnswer } from '../core'

interface Session {
  token: string
  refreshToken: string
  expiresAt: number
  refreshExpiresAt: number
  /** Nobody yet while the login is not bound to a mobile number. */
  member?: Member
}

/** Who is logged in, with tokens that run out and are renewed as the real ones are. */
export function createSessions() {
  const sessions: Session[] = []
  const lifetimes = { token: 7200, refreshToken: 30 * 86400 }

  function issue(session: Session) {
    session.token = randomUUID()
    session.refreshToken = randomUUID()
    session.expiresAt = Date.now() + lifetimes.token * 1000
    session.refreshExpiresAt = Date.now() + lifetimes.refreshToken * 1000
    return {
      token_type: 'Bearer',
      token: session.token,
      refresh_token: session.refreshToken,
      expires_in: lifetimes.token,
      refresh_token_expires_in: lifetimes.refreshToken,
    }
  }

  const byHeader = (authorization?: string) =>
    sessions.find(({ token }) => authorization === `Bearer ${token}`)

  return {
    /** Seconds that a token lives from now on; a test may shorten them. */
    lifetimes,
    open(member?: Member) {
      const session: Session = { token: '', refreshToken: '', expiresAt: 0, refreshExpiresAt: 0, member }
      sessions.push(session)
      return issue(session)
    },
    /** The member of a token: none without a token, 401 for an unknown one, 432 for one that ran out. */
    memberOf(authorization?: string) {
      if (!authorization)
        return undefined
      const session = byHeader(authorization)
      if (!session)
        throw new StatusAnswer(401, '登录已失效，请重新登录')
      if (session.expiresAt < Date.now())
        throw new StatusAnswer(432, '登录已过期')
      return session.member
    },
    bind(authorization: string | undefined, member: Member) {
      const session = byHeader(authorization)
      if (!session)
        throw new StatusAnswer(401, '登录已失效，请重新登录')
      session.member = member
    },
    refresh(refreshToken: string) {
      const session = sessions.find(one => one.refreshToken === refreshToken)
      if (!session || session.refreshExpiresAt < Date.now())
        throw new Refusal('登录已失效，请重新登录', '401001')
      return issue(session)
    },
    close(authorization?: string) {
      const session = byHeader(authorization)
      if (session)
        sessions.splice(sessions.indexOf(session), 1)
    },
    /** Forgets every login, as the service does when it withdraws tokens. */
    revokeAll: () => void sessions.splice(0),
  }
}
