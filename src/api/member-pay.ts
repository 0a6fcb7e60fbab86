import type { StoredValueCard } from './card-records'
import type { Advert } from './home'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

/** The points, balance and stored-value cards with which a member can pay at the till. */
export interface MemberPayInfo {
  score_card?: {
    score?: Numeric
    /** In yuan, ready to be shown. */
    balance?: Numeric
    current_level?: Numeric
    /** The points that expire soon, and when they do, in Unix seconds. */
    expired_score?: Numeric
    expired_score_time?: Numeric
  }
  card_voucher_list?: StoredValueCard[]
}

export function getMemberPay(body: { city: string, mobile: string, member_id: string }, options?: CallOptions) {
  return requestClient.post<MemberPayInfo>('/api/user/pay', { type: 'expired_score', ...body }, options)
}

const MEMBER_CODE_PLACE = '26'

/** Loads a store's adverts for the page on which members show their code at the till. */
export async function getMemberAdverts(body: { store_id: string, city: string }, options?: CallOptions): Promise<Advert[]> {
  const answer = await requestClient.post<{ club?: Advert[] } | null>('/api/advert/getnewbanner', { location_type: MEMBER_CODE_PLACE, ...body }, options)
  return answer?.club ?? []
}
