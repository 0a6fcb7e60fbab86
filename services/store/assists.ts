/*
 * Serves coupons that a member earns by getting friends to help. `start` opens an invitation and
 * returns its id, by which `getInvite`, `help` and `getFriends` find it again through `find`. Who
 * may help and how an invitation stands is decided by `chain.assists`; the functions here ask it
 * for the current second and shape the answers. The offer list, the records and the invitation
 * page share the fields of `describeOffer` and add their own after them.
 */
import type { CallContext, Calls } from '../core'
import type { Assist, Assistant, AssistOffer } from '../data/assists'
import type { Member } from '../data/members'
import type { PageFields } from '../records'
import { AssistantsCondition, AssistStatus, AssistUserStatus, BoostType, CouponButtonState, StepCouponStatus } from '../../src/constants/assist'
import { fileUrl, Refusal } from '../core'
import { ASSIST_OFFERS, goalOf, offerById } from '../data/assists'
import { isoMinute } from '../data/days'
import { sum } from '../data/money'
import { secondsOf } from '../data/orders'
import { pageOf } from '../records'

export const assistCalls: Calls = {
  'api/boost/boostCarousel': getWinners,
  'api/boost/boostCouponList': getOffers,
  'api/boost/boostInviteRecord': getRecords,
  'api/boost/inviteBoost': start,
  'api/boost/boostInviteDetail': getInvite,
  'api/boost/assistBoost': help,
  'api/boost/inviteList': getFriends,
}

interface InviteFields { boost_invite_id: number | string }

const picture = (headers: CallContext['headers'], name: string) => fileUrl(headers, `xcx/assist/${name}.png`)
/**
 * The last reward gives the whole offer its name, so an offer needs at least one. In `coupon`,
 * index 0 is the name and index 2 the amount.
 */
const couponName = ({ rewards }: AssistOffer) => rewards[rewards.length - 1].coupon[0]
/**
 * Compares with undefined because step 0 is valid: offer 3 gives "coupon-3" without a step and
 * "coupon-3-0" with step 0.
 */
const couponPicture = ({ headers }: CallContext, { id }: AssistOffer, step?: number) => picture(headers, `coupon-${[id, step].filter(part => part !== undefined).join('-')}`)

/**
 * One HTML text with a paragraph for each rule. The fields `boost_rule_url` and `rule_pic` carry
 * this markup itself, not an address.
 */
const RULES = [
  '1. 选择心仪的优惠券，点击“立即抢”发起助力。',
  '2. 把活动分享给好友，好友打开即可为您助力。',
  '3. 在规定时间内达到助力人数，优惠券自动发放到您的账户。',
  '4. 标有“限新用户助力”的优惠券，仅首次下单的好友可以助力。',
  '5. 同一位好友对同一次邀请只能助力一次。',
].map(rule => `<p style="margin:0 0 12px">${rule}</p>`).join('')

function getWinners(_: object, { headers }: CallContext) {
  // The numbers are positions in ASSIST_OFFERS. That list must reach index 5, and reordering it
  // changes the coupons shown here.
  const winners = [['爱做饭的小周', 0], ['住在五缘湾的老李', 2], ['Coco', 3], ['早起买菜', 5]] as const
  return {
    boost_carousel_data: winners.map(([nickname, at]) => ({ avatar_url: fileUrl(headers, 'xcx/member/i_avatar.png'), nickname, coupon_name: couponName(ASSIST_OFFERS[at]) })),
    boost_rule_url: RULES,
  }
}

/**
 * Works with or without an invitation: without one, its id and start time are empty and the end is
 * 0. `need_num` stops at 0, so a goal of 3 with 5 helpers doesn't give -2. Times are kept in
 * seconds, hence the factor 1000 for Date.
 */
function describeOffer(offer: AssistOffer, assist: Assist | undefined, context: CallContext) {
  const { assists } = context.chain
  const helped = assist ? assists.helpersOf(assist).length : 0
  return {
    boost_id: offer.id,
    boost_coupon_id: `c${offer.id}`,
    coupon_name: couponName(offer),
    coupon_pic: couponPicture(context, offer),
    assistants_condition: String(offer.condition),
    assistants_num: goalOf(offer),
    real_assistants_num: helped,
    need_num: Math.max(0, goalOf(offer) - helped),
    order_amount: offer.orderAmount.toFixed(2),
    boost_invite_id: assist?.id ?? '',
    invite_time: assist ? isoMinute(new Date(assist.started * 1000)) : '',
    end_time: assist?.ends ?? 0,
  }
}

/** `coupon_btn` tells that the member's invitation is under way; `status` is set only once it is over. */
function getOffers(fields: PageFields, context: CallContext) {
  const { chain, requireMember } = context
  const own = chain.assists.of(requireMember())
  return pageOf(ASSIST_OFFERS, fields).map((offer) => {
    // Compares by identity, so an invitation must hold the very object that is in ASSIST_OFFERS.
    const assist = own.find(one => one.offer === offer)
    const status = assist && chain.assists.statusOf(assist, secondsOf(chain.clock.now()))
    // Tested before `isGone` below, so a member whose invitation is running still sees it as such
    // after the offer has run out.
    const isUnderWay = status === AssistStatus.Assisting
    return {
      ...describeOffer(offer, assist, context),
      coupon_btn: isUnderWay ? CouponButtonState.ASSISTING : offer.isGone ? CouponButtonState.OUT_OF_STOCK : CouponButtonState.AVAILABLE,
      status: status === undefined || isUnderWay ? '' : String(status),
    }
  })
}

/**
 * Pages through the member's own invitations rather than the offers. Unlike in `getOffers`,
 * `status` is filled in while an invitation is still under way.
 */
function getRecords(fields: PageFields, context: CallContext) {
  const { chain, requireMember } = context
  return pageOf(chain.assists.of(requireMember()), fields).map((assist) => {
    const status = chain.assists.statusOf(assist, secondsOf(chain.clock.now()))
    return {
      ...describeOffer(assist.offer, assist, context),
      coupon_btn: status === AssistStatus.Assisting ? CouponButtonState.ASSISTING : CouponButtonState.AVAILABLE,
      status: String(status),
    }
  })
}

function start({ boost_id }: { boost_id: string }, { chain, requireMember }: CallContext) {
  const member = requireMember()
  const offer = offerById(boost_id)
  if (!offer || offer.isGone)
    throw new Refusal('来晚啦，优惠券已抢光')
  // Allows one invitation for each member and offer, which also lets `getOffers` stop at the first
  // match.
  if (chain.assists.of(member).some(assist => assist.offer === offer))
    throw new Refusal('您已参加过该活动')
  return { boost_invite_id: chain.assists.start(member, offer, secondsOf(chain.clock.now())).id }
}

/**
 * Throws for an unknown id, so the callers can use the result without a check of their own.
 */
function find({ boost_invite_id }: InviteFields, { chain }: CallContext) {
  const assist = chain.assists.byId(boost_invite_id)
  if (!assist)
    throw new Refusal('邀请已失效')
  return assist
}

function getInvite(fields: InviteFields, context: CallContext) {
  const { chain, headers, requireMember } = context
  const viewer = requireMember()
  const assist = find(fields, context)
  const { id, offer, inviter, ends } = assist
  const status = chain.assists.statusOf(assist, secondsOf(chain.clock.now()))
  const helped = chain.assists.helpersOf(assist).length
  const isGift = offer.type === BoostType.INVITE_GIFT
  // The inviter gets a fixed entry that can't help, with the invitation's own status. For another
  // viewer `friendOf` works out status, progress and whether helping is possible now.
  const side = viewer === inviter ? { status, progress: AssistUserStatus.NO_CONDITION, mayHelp: false } : chain.assists.friendOf(assist, viewer, secondsOf(chain.clock.now()))
  // Steps are listed only for offers with several rewards. With rewards at 2 and 5 friends and 3
  // helpers, the first is OBTAINED and the second ASSISTING; a step that is gone shows
  // OUT_OF_STOCK whatever the count.
  return {
    ...describeOffer(offer, assist, context),
    boost_invite_id: id,
    boost_type: String(offer.type),
    status: String(status),
    assist_status: String(side.status),
    assist_user_status: String(side.progress),
    is_enable_assist: side.mayHelp ? 1 : 0,
    order_time_limit: offer.hours,
    end_time: ends,
    coupon_amount: offer.rewards[offer.rewards.length - 1].coupon[2].toFixed(2),
    error_msg: viewer === inviter ? '' : explain(side, offer),
    avatar: inviter.avatar || fileUrl(headers, 'xcx/member/i_avatar.png'),
    is_repeat: 0,
    is_assist_order: 0,
    step_coupon: offer.rewards.length > 1
      ? offer.rewards.map(({ friends, isGone }, at) => ({
          coupon_pic: couponPicture(context, offer, at),
          assistants_num: String(friends),
          status: isGone ? StepCouponStatus.OUT_OF_STOCK : friends <= helped ? StepCouponStatus.OBTAINED : StepCouponStatus.ASSISTING,
        }))
      : [],
    step_coupon_max_real_assistants_num: String(helped),
    step_pic: picture(headers, 'steps'),
    rule_pic: RULES,
    detail_top_pic: isGift ? picture(headers, 'gift-top') : '',
    detail_color: isGift ? '#FFDBC4' : '',
    invite_pic: picture(headers, 'face-to-face'),
    poster_pic: picture(headers, 'poster'),
    share_title: isGift ? '送你一份新鲜好礼，快来领' : `帮我助力，一起抢${couponName(offer)}`,
    share_pic: picture(headers, 'card'),
    assist_url: isGift ? '/pages/subpackages/taste-fresh/index?bill_id=6001' : '',
    user_guide_pic: picture(headers, 'guide'),
    user_jump_url: '/pages/activities/assist-activity/index',
  }
}

/** Thanks a friend who has helped, or tells them why they can't; otherwise empty. */
function explain({ status, progress, mayHelp }: { status: AssistStatus, progress: AssistUserStatus, mayHelp?: boolean }, { condition }: AssistOffer) {
  // Comes first, so that a friend whose help counted is thanked even if the activity has expired
  // since.
  if (status === AssistStatus.SUCCESS)
    return '助力成功，谢谢您的帮忙～'
  // A friend who hasn't helped and no longer may is told the same as one whose progress says
  // expired.
  if (progress === AssistUserStatus.ACTIVITY_EXPIRED || (status === AssistStatus.UNASSISTED && !mayHelp))
    return '活动已结束，下次早点来哦～'
  // A failure is explained only for offers limited to new users; in the remaining cases the text
  // stays empty.
  return status === AssistStatus.FAILED && condition === AssistantsCondition.NEW_USER ? '该活动仅限新用户助力～' : ''
}

function help(fields: InviteFields, context: CallContext) {
  const { chain, requireMember } = context
  const friend = requireMember()
  const assist = find(fields, context)
  const now = secondsOf(chain.clock.now())
  // Asks again instead of relying on the `is_enable_assist` sent earlier, because the invitation
  // may have changed since the page was loaded.
  if (!chain.assists.friendOf(assist, friend, now).mayHelp)
    throw new Refusal('您无法为该好友助力')
  chain.assists.help(assist, friend, now)
}

function getFriends({ boost_invite_type, ...fields }: InviteFields & { boost_invite_type: string }, context: CallContext) {
  const { chain, headers, requireMember } = context
  const assist = find(fields, context)
  // Gives the same refusal as an unknown id, so others can't tell the two cases apart.
  if (assist.inviter !== requireMember())
    throw new Refusal('邀请已失效')
  const helpers = chain.assists.helpersOf(assist)
  const isValid = String(boost_invite_type) === '1'
  // Type "1" keeps the friends without a refusal, and other values keep those with one.
  const shown = assist.assistants.filter(({ refusal }) => isValid !== Boolean(refusal))
  // The totals go only with the valid friends. The amount covers the first `given` rewards and
  // counts those that are gone as 0: amounts 5 and 10, with the first gone, give "10.00".
  return {
    list_data: shown.map(assistant => describeFriend(assistant, helpers.includes(assistant), headers)),
    ...(isValid && {
      total_coupon_amount: sum(assist.offer.rewards.slice(0, assist.given), ({ coupon, isGone }) => isGone ? 0 : coupon[2]).toFixed(2),
      total_invite_num: helpers.length,
    }),
  }
}

/**
 * Hides the four digits after the first three: 13800000001 becomes 138****0001. A text that
 * doesn't start with seven digits stays unchanged.
 */
const mask = ({ mobile }: Pick<Member, 'mobile'>) => mobile.replace(/(?<=^\d{3})\d{4}/, '****')

/**
 * A refusal takes precedence as the text. Without one, `hasHelped` separates friends whose help
 * counts from those who still have to order.
 */
function describeFriend({ friend, at, isNew, refusal }: Assistant, hasHelped: boolean, headers: CallContext['headers']) {
  return {
    assist_avatar: friend.avatar || fileUrl(headers, 'xcx/member/i_avatar.png'),
    assist_name: friend.name,
    is_new_user: isNew ? 1 : 0,
    assist_time_format: isoMinute(new Date(at * 1000)).slice(5),
    assist_mobile: mask(friend),
    content: refusal ?? (hasHelped ? '助力成功' : '待下单'),
  }
}
