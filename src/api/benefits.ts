import type { BenefitGroupType, BenefitType } from '@/constants/member'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** `is_receive` of a benefit. */
export enum BenefitReceipt {
  OPEN = 0,
  TAKEN = 1,
  /** Not for this member, or not now. */
  CLOSED = 2,
}

export interface BenefitDetail {
  benefit_id: Numeric
  rule_id: Numeric
  title: string
  desc: string
  /** The picture of the benefit's card. */
  rule_bg: string
  button_text: string
  benefit_type: BenefitType
  is_receive: BenefitReceipt
  jump_url?: string | null
  /** How often the member can still draw a coupon. */
  max_receive_num?: Numeric
  relation_id: Numeric
  /** Whether the member has already shared this red packet. */
  is_shared?: Numeric | boolean
  /** The title and the description of the red packet. */
  benefit_name?: string
  rule_name?: string
  /** Identifies the gift for a new member level. Empty until the gift is ready. */
  h6_uuid?: string | null
}

export interface BenefitGroup {
  group_id: Numeric
  group_type: BenefitGroupType
  group_title: string
  group_desc: string
  benefit_detail: BenefitDetail[]
}

/** The benefits of one member level. */
export interface MemberBenefitRank {
  rank_id: number
  benefit_list: BenefitGroup[]
}

/** Returns the benefits of each member level. Converts numbers that the services send as text. */
export async function getMemberBenefits(city: string, options?: CallOptions): Promise<MemberBenefitRank[]> {
  const ranks = listOf(await requestClient.post<MemberBenefitRank[] | null>('api/user/memberbenefit', { city }, options))
  return ranks.map(({ rank_id, benefit_list }) => ({ rank_id: Number(rank_id), benefit_list: listOf(benefit_list).map(readGroup) }))
}

function readGroup(group: BenefitGroup): BenefitGroup {
  return {
    ...group,
    group_type: Number(group.group_type),
    benefit_detail: listOf(group.benefit_detail).map(benefit => ({
      ...benefit,
      benefit_type: Number(benefit.benefit_type),
      is_receive: Number(benefit.is_receive),
    })),
  }
}

export function shareBenefitRedPacket(body: { relation_id: Numeric, group_id: Numeric }) {
  return requestClient.write('api/boost/shareCoupon', body)
}

/** Adds the gift for a new member level to the cart. */
export function addBenefitGoods(body: { city: string, company_id: number, h6_uuid: string }) {
  return requestClient.write<{ name?: string } | null>('api/cart/addbenefitgoods', body)
}
