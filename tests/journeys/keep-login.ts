import type { Member } from '../../services/data/members'
import type { App } from './app'

/** Puts a member's login into the phone's storage, as if they had logged in during an earlier run of the app. */
export function keepLogin({ services, storage }: App, member: Member) {
  const { token_type, token, refresh_token } = services.chain.sessions.open({ member })
  storage.set('token', JSON.stringify({ token: `${token_type} ${token}`, refreshToken: refresh_token }))
  storage.set('user', JSON.stringify({ userInfo: { id: String(member.member_id), uid: member.uid, mobile: member.mobile } }))
}
