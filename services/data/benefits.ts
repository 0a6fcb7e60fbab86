import { BenefitGroupType } from '../../src/constants/member'

/** What members have of the programme, and from which level on. */
export const BENEFITS = [
  { group_id: '11', rule_id: '101', group_type: BenefitGroupType.LEVEL_BENEFIT, name: '多倍积分', icon: 'coin-2-fill', from: 1 },
  { group_id: '11', rule_id: '102', group_type: BenefitGroupType.LEVEL_BENEFIT, name: '幸运抽券', icon: 'coupon-fill', from: 1 },
  { group_id: '12', rule_id: '201', group_type: BenefitGroupType.BIRTHDAY_BENEFIT, name: '生日礼遇', icon: 'cake-fill', from: 1 },
  { group_id: '11', rule_id: '103', group_type: BenefitGroupType.LEVEL_BENEFIT, name: '运费优惠', icon: 'truck-fill', from: 2 },
  { group_id: '13', rule_id: '301', group_type: BenefitGroupType.PROMOTION_BENEFIT, name: '晋升礼', icon: 'gift-fill', from: 2 },
  { group_id: '11', rule_id: '104', group_type: BenefitGroupType.LEVEL_BENEFIT, name: '分享红包', icon: 'red-packet-fill', from: 3 },
]
