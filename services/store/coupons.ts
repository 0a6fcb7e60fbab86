/*
 * Answers the calls that list a member's coupons and packs, exchange codes for coupons and pass a
 * coupon to a friend. The lists take coupons with their current status from couponsOf, turn each
 * into a record and merge the equal ones. Ordinary and pre-sale calls share their methods and
 * differ in one flag. A gift goes through a token: offerToFriend creates it, getGift shows the
 * coupon behind it, and claimGift hands the coupon over. The last two ask couponGifts.statusFor
 * about the same gift, so what is shown and what is allowed follow one rule.
 */
import type { TransferredCouponInfo, UserCoupon } from '../../src/api/coupons'
import type { CallContext, Calls } from '../core'
import type { HeldCoupon } from '../data/coupon-account'
import type { PageFields } from '../records'
import { CouponPackStatus, CouponStatus, TransferStatus } from '../../src/constants/coupons'
import { fileUrl, Refusal } from '../core'
import { couponsOf, isValid, statusOfPack } from '../data/coupon-account'
import { newCoupon } from '../data/coupons'
import { isoDay } from '../data/days'
import { pageOf } from '../records'

/** A member's coupons and coupon packs, and the ways to get a coupon by a code or from a friend. */
export const couponCalls: Calls = {
  'api/coupon/couponloglist': (fields: ListFields, context) => listCoupons(fields, context, false),
  'bookapi/coupon/couponloglist': (fields: ListFields, context) => listCoupons(fields, context, true),
  'api/coupon/exchangecouponcode': (fields: CodeFields, context) => exchangeCode(fields, context, false),
  'bookapi/coupon/exchangecouponcode': (fields: CodeFields, context) => exchangeCode(fields, context, true),
  'api/specialcouponpackage/sendlog': listPacks,
  'api/specialcouponpackage/sendlogdetail': listPackCoupons,
  'api/coupon/share': offerToFriend,
  'api/coupon/getinfobytoken': getGift,
  'api/coupon/receive': claimGift,
}

interface ListFields extends PageFields { status: string }

/** The list of invalid coupons also contains those that have been used. */
function isListed(status: string, asked: string) {
  return status === asked || (asked === CouponStatus.INVALID && status === CouponStatus.USED)
}

function listCoupons({ status, ...page }: ListFields, context: CallContext, isPreSale: boolean) {
  const { chain, requireMember } = context
  // A coupon without isPreSale counts as an ordinary one, because Boolean turns the missing flag
  // into false. The asked status becomes a string, so a number in the request matches too.
  const held = couponsOf(requireMember(), chain.clock.now())
    .filter(one => Boolean(one.coupon.isPreSale) === isPreSale && isListed(one.status, String(status)))
  // Equal coupons are merged before the page is cut. The other way round, one kind of coupon could
  // appear on two pages, each with a part of its number.
  return pageOf(couponRecords(held, context), page)
}

/** Lists coupons that differ only in their id as one record, with their number in `num`. */
function couponRecords(held: HeldCoupon[], context: CallContext) {
  // A Map keeps the order of insertion, so a merged record stands where its first coupon stood,
  // and it keeps that coupon's id.
  const records = new Map<string, UserCoupon>()
  for (const one of held) {
    const record = couponRecord(one, context)
    const { coupon_id, ...looks } = record
    // The key is made while num is still 1, so counting can't tell two records apart. The status
    // can: of three otherwise equal coupons, one of them used, two share a record with num 2 and
    // the used one has its own.
    const key = JSON.stringify(looks)
    const same = records.get(key)
    if (same)
      same.num++
    else
      records.set(key, record)
  }
  return [...records.values()]
}

function couponRecord({ coupon, status }: HeldCoupon, { headers }: CallContext): UserCoupon {
  const { coupon_id, name, amount, use_amount, coupon_type, end_time, city = '全部城市', use_note = '', isTransferable, app_pathurl } = coupon
  // end_time is in seconds and Date takes milliseconds, hence the factor 1000. Only the day is
  // shown, so coupons that end at different times of one day can still be merged.
  return {
    coupon_id,
    name,
    amount,
    use_amount,
    coupon_type,
    status,
    num: 1,
    use_time: `有效期至${isoDay(new Date(end_time * 1000))}`,
    city,
    use_note,
    is_support_transfer: isTransferable && status === CouponStatus.NORMAL ? '1' : '0',
    app_pathurl,
    share_link_title: `送你一张${name}，快来领取吧`,
    share_link_image: fileUrl(headers, 'xcx/coupon/gift_card.png'),
  }
}

function listPacks({ status, ...page }: PageFields & { status: number }, { chain, headers, requireMember }: CallContext) {
  const member = requireMember()
  // This splits the packs into two groups: asking for NORMAL gives the normal ones, and any other
  // status, or none, gives all the rest.
  const packs = member.couponPacks
    .map(pack => ({ id: pack.id, img: fileUrl(headers, pack.picture), status: statusOfPack(member, pack, chain.clock.now()) }))
    .filter(pack => (pack.status === CouponPackStatus.NORMAL) === (Number(status) === CouponPackStatus.NORMAL))
  return pageOf(packs, page)
}

function listPackCoupons({ id }: { id: string }, context: CallContext) {
  const { chain, requireMember } = context
  return couponRecords(couponsOf(requireMember(), chain.clock.now()).filter(({ coupon }) => coupon.packId === String(id)), context)
}

interface CodeFields { coupon_code: string }

function exchangeCode({ coupon_code }: CodeFields, { chain, requireMember }: CallContext, isPreSale: boolean) {
  const member = requireMember()
  const code = chain.couponCodes.get(coupon_code)
  // A code of the other kind gets the same answer as an unknown one, so an ordinary code can't be
  // exchanged through the pre-sale call.
  if (!code || Boolean(code.isPreSale) !== isPreSale)
    throw new Refusal('兑换码不存在')
  if (code.isOver)
    throw new Refusal('兑换码已过期')
  // The use is noted with the member, not with the code: each member can exchange a code once, and
  // others can still use it.
  const use = `coupon code ${coupon_code}`
  if (member.done.has(use))
    throw new Refusal('兑换码已使用')
  member.done.add(use)
  member.coupons.push(newCoupon(code.row, 30, { isPreSale }))
}

function offerToFriend({ coupon_id }: { coupon_id: string }, { chain, requireMember }: CallContext) {
  const member = requireMember()
  // Searching only the member's own coupons means that an id of someone else's coupon is refused
  // like an unknown one.
  const coupon = member.coupons.find(one => one.coupon_id === String(coupon_id))
  if (!coupon?.isTransferable || !isValid(coupon, chain.clock.now()))
    throw new Refusal('该优惠券不可赠送')
  const share_token = chain.couponGifts.offer(member, coupon, chain.clock.now())
  chain.log(`A friend claims the coupon at /#/pages/subpackages/coupon-center/claim-coupon/index?shareToken=${share_token}`)
  return { share_token }
}

interface GiftFields { share_token: string }

/**
 * Guests can look at a gift too, as member may be undefined here. Only claiming it requires a
 * member.
 */
function getGift({ share_token }: GiftFields, { chain, member }: CallContext) {
  const gift = chain.couponGifts.byToken(share_token)
  if (!gift)
    throw new Refusal('赠送链接无效')
  const { name, amount, use_amount, use_note = '' } = gift.coupon
  return {
    coupon_info: { title: `${gift.giver.name}\n送你一张优惠券`, name, amount, use_amount, desc: use_note },
    transfer_info: { status: chain.couponGifts.statusFor(gift, member, chain.clock.now()) },
  } satisfies TransferredCouponInfo
}

/**
 * A status without an entry here falls back to the general refusal in claimGift.
 */
const REFUSALS: Partial<Record<TransferStatus, string>> = {
  [TransferStatus.CLAIMED]: '您已领取过此优惠券',
  [TransferStatus.CLAIMED_BY_ANOTHER]: '手慢了，已被其他小伙伴领走了',
  [TransferStatus.TOO_LATE]: '已超出领取时间',
  [TransferStatus.OWN]: '不可领取自己赠送的优惠券',
}

function claimGift({ share_token }: GiftFields, { chain, requireMember }: CallContext) {
  const member = requireMember()
  const gift = chain.couponGifts.byToken(share_token)
  // Without a gift the status stays undefined, which also leads to the general refusal. The status
  // must be checked before claim, since this method does no other check.
  const status = gift && chain.couponGifts.statusFor(gift, member, chain.clock.now())
  if (!gift || status !== TransferStatus.OPEN)
    throw new Refusal((status && REFUSALS[status]) ?? '该优惠券已失效')
  chain.couponGifts.claim(gift, member)
}
