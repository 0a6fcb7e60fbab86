import type { DeliveryType } from '@/constants/delivery'
import type { MemberStatus } from '@/constants/member'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

/** A level of the member programme; 0 is who has not joined. */
export interface MemberRank {
  rank_id: number
  rank_name: string
  level_color: string
  level_color1: string
  bg_url: string
  card_url: string
  member_badge: string
  /** Unix seconds. */
  level_protect_expire_date?: number | string
  benefit_list: { rule_icon: string, group_type: string, group_id: string, rule_id: string }[]
}

/** Empty where the chain runs no member programme. */
export interface MemberCenterInfo {
  member_status?: MemberStatus
  current_rank?: MemberRank
  /** From the lowest level up. */
  rank_list?: MemberRank[]
  progress?: {
    current_energy: number
    target_energy: number
    progress_percent: number
    /** As it is shown. */
    level_protect_expire_date: string
  }
  growth_tip?: Record<'title' | 'description' | 'tip_desc' | 'link_text' | 'link_url' | 'benefit_desc', string>
  member_info?: {
    name: string
    mobile: string
    avatar: string
    birthdays: string
    gender: number | string
    score?: number
    valid_score?: number
  }
}

export function getMemberCenterInfo<Answer = MemberCenterInfo>(city: string, options?: CallOptions) {
  return requestClient.post<Answer>('api/member/centerInfo', { city }, options)
}

export function getNewUserInfo<Answer>(body: object) {
  return requestClient.post<Answer>('api/newuser/info', body, { showError: false })
}

export function receiveNewUserCoupon(body: { store_id: string, coupon_id: string, channel_id: string, delivery_type: DeliveryType, scene: 0 }) {
  return requestClient.post('api/newuser/receive', body)
}

export function getQuestionnaireQuestions<Answer>(body?: object) {
  return requestClient.post<Answer>('api/member/questionnaireQuestions', body)
}

export const submitProfile = <Answer>(body: object) => requestClient.post<Answer>('api/member/submitProfile', body)

export function getPreferenceQuestionnaire<Answer>(body?: object) {
  return requestClient.post<Answer>('api/member/preferenceQuestionnaire', body)
}

export const getEnergyConfig = <Answer>() => requestClient.post<Answer>('api/user/energyconfig')

export const getEnergyList = <Answer>(page: number) => requestClient.post<Answer>('api/user/energylist', { page })
