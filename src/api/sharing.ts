import type { RedPacketStatus } from '@/constants/member'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withNumbers } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

/** What friends get in WeChat when a member shares something: a link with a card, or a poster with a code. */
export interface SharedLink {
  /** Identifies what is shared, in the link. */
  token: string
  /** Identifies what is shared, in the mini program code. */
  boost_invite_id: string | number
  share_title: string
  /** The picture of the card that friends see in a chat. */
  invite_pic: string
  /** The picture of the poster, on which the app draws the mini program code. */
  poster_pic: string
}

/** Invites a friend into the member programme. */
export const startInvitation = (store_id: string) => requestClient.post<SharedLink>('api/boost/inviteFriendStart', { store_id })

export interface RedPacketTaker {
  user_id: string | number
  avatar: string
  name: string
  receive_time: string
  mobile: string
  coupon_amount: Numeric
}

/** A red packet that a member shares with friends, as the member sees it. */
export interface RedPacketShareInfo {
  activity_info: SharedLink & {
    /** The most that a friend can get. */
    max_coupon_amount: Numeric
    /** Nothing is left to share. */
    is_received: Numeric
    button_text: string
    /** How many friends can still take from it. */
    surplus_coupon_num: Numeric
  }
  receive_user_data?: RedPacketTaker[] | null
}

export function getSharedRedPacket(body: { relation_id: string, group_id: string }, options?: CallOptions) {
  return requestClient.post<RedPacketShareInfo | null>('api/boost/boostDetail', body, options)
}

/** A red packet that a member shares with friends, as a friend sees it. */
interface RedPacketReceiveInfo {
  status?: RedPacketStatus | string | null
  member_info?: { title?: string | null } | null
  activity_info?: { group_id?: string | number | null, max_coupon_amount?: Numeric } | null
}

export async function getReceivedRedPacket(body: { token: string, city: string }, options?: CallOptions) {
  const answer = await requestClient.post<RedPacketReceiveInfo | null>('api/boost/assistDetail', body, options)
  return answer && withNumbers(answer, 'status')
}
