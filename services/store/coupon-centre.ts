import type { CallContext, Calls } from '../core'
import type { OfferedCoupon } from '../data/coupon-centre'
import type { Member } from '../data/members'
import { CouponClaimState } from '../../src/constants/coupons'
import { fileUrl, Refusal } from '../core'
import { claimedBy, leftFor, stateOf } from '../data/coupon-centre'
import { newCoupon } from '../data/coupons'

/** Coupons that members can claim free of charge. */
export const couponCentreCalls: Calls = {
  'api/couponcollectioncenter/coupon': getCentre,
  'api/couponcollectioncenter/sendcoupon': claim,
}

const WINDOW_ID = '901'
const LIST_ID = '902'
const DAYS_VALID = 7

function findWindow(storeId: string, { chain }: CallContext) {
  const store = chain.stores.byId(storeId)
  return store && chain.couponCentre.windows.get(store.cityId)
}

function getCentre({ store_id }: { store_id: string }, context: CallContext) {
  const { chain, headers, requireMember } = context
  const member = requireMember()
  const open = findWindow(store_id, context)
  const records = (isFlash: boolean) => chain.couponCentre.coupons.filter(one => one.isFlash === isFlash).map(one => offerRecord(one, member, context))
  return {
    advert: [{ pic_url: fileUrl(headers, 'xcx/coupon/centre/advert.png'), path: '/pages/rank/index', pathurl: '', appid: '' }],
    flash_module: open
      ? {
          coupon_collection_center: { coupon_status: stateOf(open, chain.clock.now()), apply_start_time: open.start, apply_end_time: open.end },
          coupon_list: records(true),
        }
      : [],
    tab_module: { coupon_list: records(false) },
  }
}

function offerRecord(offer: OfferedCoupon, member: Member, { headers }: CallContext) {
  const [coupon_name, , amount, use_amount] = offer.row
  return {
    id: offer.id,
    coupon_id: offer.id,
    coupon_collection_center_id: offer.isFlash ? WINDOW_ID : LIST_ID,
    pic_url: fileUrl(headers, offer.picture),
    coupon_name,
    amount,
    use_amount,
    coupon_note: offer.note,
    user_less_number: leftFor(offer, member),
    log_number: claimedBy(offer, member),
    app_pathurl: '',
  }
}

function claim({ store_id, coupon_id }: { store_id: string, coupon_id: string }, context: CallContext) {
  const { chain, requireMember } = context
  const member = requireMember()
  const offer = chain.couponCentre.byId(coupon_id)
  if (!offer)
    throw new Refusal('优惠券不存在')
  const open = findWindow(store_id, context)
  if (offer.isFlash && (!open || stateOf(open, chain.clock.now()) !== CouponClaimState.CLAIMING))
    throw new Refusal('不在领取时间内')
  if (!leftFor(offer, member))
    throw new Refusal(offer.stock ? '您已达到领取上限' : '优惠券已抢光')
  offer.stock--
  offer.claims.set(member, claimedBy(offer, member) + 1)
  member.coupons.push(newCoupon(offer.row, DAYS_VALID, { use_note: offer.note }))
}
