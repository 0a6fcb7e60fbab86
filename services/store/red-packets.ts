/*
 * Lets a member share a red packet and lets friends take coupons out of it. The sharer's call
 * obtains the packet and its token; the friend's calls find the packet again by that token.
 * Showing and taking go through the same status check, so both apply the same rule about cities.
 * The packets themselves are kept by the chain.
 */
import type { CallContext, Calls } from '../core'
import { BenefitCouponType, RedPacketStatus } from '../../src/constants/member'
import { fileUrl, Refusal } from '../core'
import { isoMinute } from '../data/days'
import { secondsOf } from '../data/orders'
import { PROGRAMME_CITIES } from '../data/ranks'
import { BEST_AMOUNT, FRIENDS } from '../data/red-packets'
import { takeBenefitCoupon } from './benefits'
import { describeCoupons } from './offers'

export const redPacketCalls: Calls = {
  'api/boost/boostDetail': getShared,
  'api/boost/assistDetail': getForFriend,
  'api/boost/receiveCoupon': takeCoupon,
  'api/boost/miniProgramCode': getCode,
}

interface TokenFields { token: string, city: string }

/**
 * Taking a coupon serves two cases with one call, so the fields of a benefit coupon come along
 * with the token and city.
 */
type CouponFields = TokenFields & Parameters<typeof takeBenefitCoupon>[0]

function getShared({ relation_id, group_id }: { relation_id: string, group_id: string }, { requireMember, chain, headers }: CallContext) {
  const now = secondsOf(chain.clock.now())
  const { id, token, takers } = chain.redPackets.of(requireMember(), relation_id, group_id, now)
  // One place is used up per taker. At 0 the packet counts as fully received and the button text
  // changes.
  const left = FRIENDS - takers.length
  // A taker's place is part of user_id, so a friend who appears twice still gets two different
  // ids. Times are kept in seconds, hence the factor 1000 for Date. A mobile number of eleven
  // digits shows its first three and last four.
  return {
    activity_info: {
      token,
      boost_invite_id: id,
      share_title: '送你一个专属红包，快来拆',
      invite_pic: fileUrl(headers, 'xcx/member/red-packet-card.png'),
      poster_pic: fileUrl(headers, 'xcx/member/red-packet-poster.png'),
      max_coupon_amount: BEST_AMOUNT.toFixed(2),
      is_received: left ? 0 : 1,
      button_text: left ? '立即分享' : '已分享完',
      surplus_coupon_num: left,
    },
    receive_user_data: takers.map(({ friend, amount, at }, place) => ({
      user_id: `${friend.member_id}-${place}`,
      avatar: friend.avatar || fileUrl(headers, 'xcx/member/i_avatar.png'),
      name: friend.name,
      receive_time: isoMinute(new Date(at * 1000)),
      mobile: friend.mobile.replace(/(?<=^\d{3})\d{4}/, '****'),
      coupon_amount: amount,
    })),
  }
}

/**
 * Turns an unknown token into a refusal, so callers can use the packet without checking for it.
 */
function find(token: string, { redPackets }: CallContext['chain']) {
  const packet = redPackets.byToken(token)
  if (!packet)
    throw new Refusal('红包已失效')
  return packet
}

function statusFor({ token, city }: TokenFields, { requireMember, chain }: CallContext) {
  const status = chain.redPackets.statusFor(find(token, chain), requireMember(), secondsOf(chain.clock.now()))
  // The city overrides the packet's own status: outside the programme's cities even a packet that
  // could be received is reported as not open.
  return PROGRAMME_CITIES.includes(city) ? status : RedPacketStatus.NOT_OPEN
}

function getForFriend(fields: TokenFields, context: CallContext) {
  const { sharer, groupId } = find(fields.token, context.chain)
  return {
    status: statusFor(fields, context),
    member_info: { title: `${sharer.name}\\n送您一个专属红包` },
    activity_info: { group_id: groupId, max_coupon_amount: BEST_AMOUNT.toFixed(2) },
  }
}

/** Takes a coupon out of a friend's red packet, or one of the member's own benefits. */
function takeCoupon(fields: CouponFields, context: CallContext) {
  // Any type but a shared coupon is handed on before the token is looked at, so benefit coupons
  // need no packet.
  if (fields.type !== BenefitCouponType.SHARE_COUPON)
    return takeBenefitCoupon(fields, context)
  // The status is worked out again at the moment of taking, because it may have changed since the
  // friend opened the page.
  if (statusFor(fields, context) !== RedPacketStatus.CAN_RECEIVE)
    throw new Refusal('红包已被领完或已失效')
  const { chain, requireMember } = context
  return describeCoupons([chain.redPackets.take(find(fields.token, chain), requireMember(), secondsOf(chain.clock.now()))])
}

/** The picture of the code that a friend can scan instead of opening a link. */
function getCode({ boost_invite_id }: { boost_invite_id: number | string }, { headers, chain }: CallContext) {
  const id = Number(boost_invite_id)
  // The id alone doesn't tell its kind, so the three collections are tried in turn and the first
  // match decides the name of the picture.
  if (chain.redPackets.byId(id))
    return fileUrl(headers, `xcx/codes/DECODEBOOSTSHARE_${id}.png`)
  if (chain.invitations.byId(id))
    return fileUrl(headers, `xcx/codes/BOOSTINVITE_${id}.png`)
  if (chain.assists.byId(id))
    return fileUrl(headers, `xcx/codes/BOOSTASSIST_${id}.png`)
  throw new Refusal('邀请已失效')
}
