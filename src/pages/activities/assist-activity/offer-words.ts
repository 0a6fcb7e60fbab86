import type { AssistCoupon } from '@/api/boost'
import { AssistantsCondition, AssistStatus, CouponButtonState } from '@/constants/assist'
import { formatPrice } from '@/utils/format'

type Offer = Pick<AssistCoupon, 'status' | 'coupon_btn' | 'assistants_num' | 'real_assistants_num' | 'need_num' | 'assistants_condition' | 'order_amount'>

export function isUnderWay({ status, coupon_btn }: Pick<Offer, 'status' | 'coupon_btn'>) {
  return status === AssistStatus.Assisting || (status === undefined && coupon_btn === CouponButtonState.ASSISTING)
}

export function friendsOf({ assistants_condition }: Pick<Offer, 'assistants_condition'>) {
  return assistants_condition === AssistantsCondition.NEW_USER ? '新用户' : '好友'
}

/** How many friends have helped, or how many are needed and what they have to do. */
export function describeNeed(offer: Offer) {
  const { status, coupon_btn, assistants_num = 0, real_assistants_num = 0, need_num = 0, order_amount } = offer
  if (status !== undefined)
    return `已有${real_assistants_num}位好友助力`
  const number = coupon_btn === CouponButtonState.ASSISTING ? `还差${need_num}` : `需邀请${assistants_num}`
  return `${number}位${friendsOf(offer)}${order_amount ? `下单 ，且实付金额≥${formatPrice(order_amount)}元` : '助力'}`
}

export function nameButton({ status, coupon_btn }: Pick<Offer, 'status' | 'coupon_btn'>) {
  if (coupon_btn === CouponButtonState.OUT_OF_STOCK)
    return '已抢光'
  if (status !== undefined && status !== AssistStatus.Assisting)
    return '查看详情'
  return coupon_btn === CouponButtonState.AVAILABLE ? '立即抢' : '继续邀请'
}
