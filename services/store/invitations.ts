/*
 * Lets a member invite friends and a friend help the inviter. Starting gives a token, which the
 * friend's app sends back first to check the invitation and then to help. The chain keeps the
 * invitations and decides who may help.
 */
import type { CallContext, Calls } from '../core'
import { fileUrl, Refusal } from '../core'
import { secondsOf } from '../data/orders'

export const invitationCalls: Calls = {
  'api/boost/inviteFriendStart': startInvitation,
  'api/boost/inviteFriendCheck': checkInvitation,
  'api/boost/inviteFriendAssist': helpInviter,
}

interface TokenFields { token: string }

function startInvitation(_: object, { requireMember, chain, headers }: CallContext) {
  const { id, token } = chain.invitations.start(requireMember())
  return {
    boost_invite_id: id,
    token,
    share_title: '快来加入禾岚会员，帮我涨元气值',
    invite_pic: fileUrl(headers, 'xcx/member/invitation-card.png'),
    poster_pic: fileUrl(headers, 'xcx/member/invitation-poster.png'),
  }
}

/**
 * Both of the friend's calls go through here, so an unknown token gets the same refusal in each.
 */
function findInvitation({ token }: TokenFields, { invitations }: CallContext['chain']) {
  const invitation = invitations.byToken(token)
  if (!invitation)
    throw new Refusal('邀请已失效')
  return invitation
}

/** Tells the friend who opens an invitation whether they can help the inviter. */
function checkInvitation(fields: TokenFields, { requireMember, chain, headers }: CallContext) {
  const friend = requireMember()
  const invitation = findInvitation(fields, chain)
  const { inviter, token } = invitation
  // True while the friend can still help; otherwise the message says why not.
  const need_auth = chain.invitations.mayHelp(invitation, friend)
  return {
    avatar: inviter.avatar || fileUrl(headers, 'xcx/member/i_avatar.png'),
    message: need_auth ? `我是${inviter.name}\\n快来加入禾岚会员\\n帮我涨元气值` : thank(inviter === friend, friend.done.has('helped')),
    need_auth,
    token,
  }
}

/**
 * Ownership is tested first, so inviters who once helped somebody else still read that this
 * invitation is their own.
 */
function thank(isOwn: boolean, hasHelped: boolean) {
  if (isOwn)
    return '这是您自己的邀请\\n快分享给好友吧'
  return hasHelped ? '谢谢您的助力' : '您已是会员\\n只有新会员可以助力'
}

function helpInviter(fields: TokenFields, { requireMember, chain }: CallContext) {
  const friend = requireMember()
  const invitation = findInvitation(fields, chain)
  // The rank is checked only here, so a friend without one can pass the check call and still be
  // refused.
  if (!friend.rank || !chain.invitations.mayHelp(invitation, friend))
    throw new Refusal('您无法为好友助力')
  chain.invitations.help(invitation, friend, secondsOf(chain.clock.now()))
}
