import type { NewUserInfo } from './home'
import type { DeliveryType } from '@/constants/delivery'
import type { BenefitGroupType, EnergyTaskType, MemberStatus, TaskLimitState } from '@/constants/member'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { toNumber } from '@/utils/numeric'
import { listOf, recordOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

export interface BenefitIcon {
  rule_icon: string
  group_type: BenefitGroupType
  group_id: string
  rule_id: string
}

/** A level of the member programme; 0 stands for customers who have not joined. Missing pictures are empty texts. */
export interface MemberRank {
  rank_id: number
  rank_name: string
  /** The colours of the level's gradient, from the first to the second. */
  level_color: string
  level_color1: string
  /** The picture behind the top of a page. */
  bg_url: string
  card_url: string
  /** Only for level 0: the picture that invites the customer to join, shown in place of a card. */
  center_info_url: string
  /** The picture of a frame around the member's avatar. */
  member_badge: string
  /** Until when the member keeps the level, in Unix seconds. Only set for the member's own level. */
  level_protect_expire_date?: Numeric
  benefit_list: BenefitIcon[]
  benefits_center_entry_img: string
  points_mall_entry_img: string
  icon_wait_pay: string
  icon_wait_receive: string
  icon_wait_comment: string
  icon_after_sale: string
  icon_all_orders: string
}

export interface MemberProgress {
  current_energy: Numeric
  target_energy: Numeric
  /** 0 to 100. */
  progress_percent: Numeric
  /** As the member reads it, such as "2026.03.03到期". */
  level_protect_expire_date: string
}

export type GrowthTip = Record<'title' | 'description' | 'tip_desc' | 'link_text' | 'link_url' | 'benefit_desc', string>

/** The customer's place in the member programme. Has no fields at all in cities without the programme. */
export interface MemberCenterInfo {
  member_status?: MemberStatus
  current_rank?: MemberRank
  /** From the lowest level up. */
  rank_list?: MemberRank[]
  progress?: MemberProgress
  growth_tip?: GrowthTip
  /** The member's role at home, such as "家庭大厨", which follows from their answers to the questionnaires. */
  role?: { role_name: string } | null
  member_info?: {
    name: string
    mobile: string
    avatar: string
    /** The birthday as "yyyyMMdd", or only its year. In that case, `birthday_checkout` contains the rest. */
    birthdays?: Numeric
    birthday_checkout?: Numeric
    gender: number | string
    /** Whether the member has answered the questions about what they like. */
    cons_pref_ok?: Numeric
    score?: number
    valid_score?: number
  }
}

export async function getMemberCenterInfo(city: string, options?: CallOptions): Promise<MemberCenterInfo | null> {
  const info = await requestClient.post<MemberCenterInfo | null>('api/member/centerInfo', { city }, options)
  const readRank = (rank: MemberRank) => ({ ...rank, rank_id: Number(rank.rank_id) })
  const current = recordOf(info?.current_rank)
  // An answer without any fields has to stay like that, because it means that the city has no programme.
  return info && {
    ...info,
    ...(current && { current_rank: readRank(current) }),
    ...(info.rank_list && { rank_list: listOf(info.rank_list).map(readRank) }),
  }
}

/** Loads the coupons for new customers. `body` can also ask for a gift; `error` says why the customer didn't get it. */
export async function getNewUserInfo(body: object): Promise<NewUserInfo> {
  const info = await requestClient.post<NewUserInfo | null>('api/newuser/info', body, { showError: false })
  return { ...info, coupon: listOf(info?.coupon).map(coupon => ({ ...coupon, status: toNumber(coupon.status) })) }
}

export function receiveNewUserCoupon(body: { store_id: string, coupon_id: string, channel_id: string, delivery_type: DeliveryType, scene: 0 }) {
  return requestClient.write('api/newuser/receive', body)
}

/** Something that a member can do to earn energy. */
export interface EnergyTask {
  type: EnergyTaskType
  title: string
  icon: string
  action_text: string
  is_limit_reached: TaskLimitState
  desc?: string | null
  desc_text?: string | null
  other_desc?: string | null
}

export async function getEnergyConfig(options?: CallOptions) {
  return listOf(await requestClient.post<EnergyTask[] | null>('api/user/energyconfig', undefined, options))
}

/** One change of a member's energy. */
export interface EnergyRecord {
  title: string
  /** Unix seconds. */
  created_time: Numeric
  value: Numeric
}

/** Loads the changes of the member's energy. The first page needs no number. */
export function getEnergyList(page?: number, options?: CallOptions) {
  return requestClient.post<{ list?: EnergyRecord[] | null } | null>('api/user/energylist', { page }, options)
}
