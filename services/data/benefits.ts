import { BenefitGroupType, BenefitType } from '../../src/constants/member'

export interface Benefit {
  group_id: string
  rule_id: string
  group_type: BenefitGroupType
  type: BenefitType
  name: string
  icon: string
  /** What the member gets, in one line. */
  line: string
  /** The lowest level that has the benefit. */
  from: number
  button: string
  /** How often a member can take the benefit. If missing, there is no limit, or nothing to take. */
  most?: number
  /** The button's text when the member has taken the benefit as often as possible. */
  takenButton?: string
  /** The page on which the member can use what they have taken. */
  takenUrl?: string
  url?: string
  /** The gift is still being prepared, so that nobody can take it yet. */
  isUnready?: boolean
}

const { LEVEL_BENEFIT, BIRTHDAY_BENEFIT, PROMOTION_BENEFIT } = BenefitGroupType
const COUPONS = '/pages/subpackages/coupon-center/user-coupons/index'

/** The benefits of the member programme. */
export const BENEFITS: Benefit[] = [
  { group_id: '11', rule_id: '101', group_type: LEVEL_BENEFIT, type: BenefitType.MULTIPLE_POINTS, name: '多倍积分', icon: 'coin-2-fill', line: '购物得双倍积分', from: 1, button: '去购物' },
  { group_id: '11', rule_id: '102', group_type: LEVEL_BENEFIT, type: BenefitType.RANDOM_COUPON, name: '幸运抽券', icon: 'coupon-fill', line: '每月可抽3次优惠券', from: 1, button: '去抽券', most: 3, takenButton: '已抽完' },
  { group_id: '12', rule_id: '201', group_type: BIRTHDAY_BENEFIT, type: BenefitType.RANDOM_COUPON, name: '生日礼遇', icon: 'cake-fill', line: '生日当月拆一个红包', from: 1, button: '拆红包', most: 1, takenButton: '已领取' },
  { group_id: '11', rule_id: '103', group_type: LEVEL_BENEFIT, type: BenefitType.DELIVERY_FEE_DISCOUNT, name: '运费优惠', icon: 'truck-fill', line: '每月一张免运费券', from: 2, button: '领取', most: 1, takenButton: '去使用', takenUrl: COUPONS },
  { group_id: '13', rule_id: '301', group_type: PROMOTION_BENEFIT, type: BenefitType.EXCLUSIVE_FEATURE, name: '晋升礼', icon: 'gift-fill', line: '升级好礼，随单配送', from: 2, button: '领取', most: 1, takenButton: '已领取' },
  { group_id: '11', rule_id: '104', group_type: LEVEL_BENEFIT, type: BenefitType.SHARE_RED_PACKET, name: '分享红包', icon: 'red-packet-fill', line: '送给好友的专属红包', from: 3, button: '去分享' },
  { group_id: '11', rule_id: '105', group_type: LEVEL_BENEFIT, type: BenefitType.EXCLUSIVE_FEATURE, name: '专属好物', icon: 'diamond-2-fill', line: '积分商城专属商品', from: 4, button: '去看看', url: '/pages/subpackages/credit-shop/index' },
  { group_id: '13', rule_id: '302', group_type: PROMOTION_BENEFIT, type: BenefitType.EXCLUSIVE_FEATURE, name: '周年礼', icon: 'gift-fill', line: '入会周年的惊喜', from: 4, button: '筹备中', isUnready: true },
]

export const benefitsOf = (level: number) => BENEFITS.filter(({ from }) => from <= level)

/** The groups of benefits, in the order in which the page shows them. */
export const BENEFIT_GROUPS = [
  { group_id: '11', group_type: LEVEL_BENEFIT, group_title: '', group_desc: '' },
  { group_id: '12', group_type: BIRTHDAY_BENEFIT, group_title: '生日礼遇', group_desc: '生日当月可享' },
  { group_id: '13', group_type: PROMOTION_BENEFIT, group_title: '晋升礼', group_desc: '升级专享' },
]
