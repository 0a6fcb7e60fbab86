import type { OrderListTab } from '@/constants/order'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { isSet } from '@/utils/numeric'
import { listOf, recordOf, withLists } from '@/utils/request/answer'
import { requestClient, userCenterClient } from '@/utils/request/request'

/** What a member owns, and their level in cities without the member programme, where it depends on money spent. */
export interface MemberAssets {
  /** Points. */
  score?: Numeric
  /** Yuan. */
  member_balance?: Numeric
  coupon_num?: Numeric
  /** Stored-value cards. */
  card_num?: Numeric
  current_level?: Numeric
  /** `REBATE_TAG` if the member gets rebates because they work for a public institution or a partner company. */
  tag_id?: Numeric
  /** Everything that the member has ever spent. */
  history_amount?: Numeric
  current_level_score?: Numeric
  /** Empty at the top level. */
  next_level?: Numeric
  /** At the top level, a text such as "敬请期待" in place of the number. */
  next_level_score?: Numeric
  /** The points that expire soon, and when they do, in Unix seconds. */
  expired_score?: Numeric
  expired_score_time?: Numeric
  before_expired_score?: Numeric
  score_rule_url?: string | null
}

export interface OrderCounters {
  pending_payment_num?: Numeric
  /** The tab of the order list that contains the unpaid orders. */
  pending_payment_tab?: OrderListTab
  to_be_received_num?: Numeric
  to_be_received_tab?: OrderListTab
  pending_evaluation_count?: Numeric
  after_sale_num?: Numeric
}

export interface MemberServiceEntry {
  name: string
  pic_url: string
  path?: string | null
  path_url?: string | null
  /** The id of another mini program, if the entry opens one. */
  appid?: string | null
}

export interface LightMedal {
  pic_url_yes?: string | null
  /** Whether the member has only just earned the medal. The app doesn't show such a medal yet. */
  first_light?: boolean
}

export interface UserCenterInfo {
  score_card?: MemberAssets | null
  superscript_info?: OrderCounters | null
  membership_service: MemberServiceEntry[]
  light_medal?: LightMedal | null
  is_supplier: boolean
}

export const REBATE_TAG = 999

export async function getUserCenterInfo(body: { city: string, member_id: number, mobile: string, store_id: string }, options?: CallOptions) {
  const info = await requestClient.post<UserCenterInfo | null>('api/user/index', { ...body, type: 'expired_score' }, options)
  return info && { ...withLists(info, 'membership_service'), is_supplier: isSet(info.is_supplier) }
}

/** The popup that tells a member about their new level. */
export interface UpgradePopupInfo {
  has_popup?: boolean
  popup_image_url?: string | null
  title?: string | null
  content?: string | null
  button_text?: string | null
}

export async function getUpgradePopup(city: string, options?: CallOptions) {
  const answer = await requestClient.post<{ upgrade_info?: UpgradePopupInfo | null } | null>('api/member/upgradepopup', { city }, options)
  const level = recordOf(answer?.upgrade_info)
  return level && { ...level, has_popup: isSet(level.has_popup) }
}

/** Loads the latest changes of the member's balance, each as a line of text. */
export async function getBalanceNotices(city: string, options?: CallOptions) {
  return listOf(await userCenterClient.post<unknown[] | null>('/api/user/balanceinfonotify', { city }, options)).map(String)
}

/** What WeChat needs to give the customer a member card. */
export interface WxMemberCardInfo { create_card_appid: string, card_id: string }

export const getWxMemberCard = (body: { mobile: string, city: string }) => userCenterClient.post<WxMemberCardInfo>('/api/membercard/wxcard', body)
