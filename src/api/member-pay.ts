import type { StoredValueCard } from './card-records'
import type { Advert } from './home'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

/** What a member has to pay with at the till. */
export interface MemberPayInfo {
  score_card?: {
    score?: Numeric
    /** Yuan, as it is shown. */
    balance?: Numeric
    current_level?: Numeric
    /** Points that run out soon, and when, in Unix seconds. */
    expired_score?: Numeric
    expired_score_time?: Numeric
  }
  card_voucher_list?: StoredValueCard[]
}

export function getMemberPay(body: { city: string, mobile: string, member_id: string }, options?: CallOptions) {
  return requestClient.post<MemberPayInfo>('/api/user/pay', { type: 'expired_score', ...body }, options)
}

const MEMBER_CODE_PLACE = '26'

/** Adverts of a store for the page of the member's code. */
export async function getMemberAdverts(body: { store_id: string, city: string }, options?: CallOptions): Promise<Advert[]> {
  const answer = await requestClient.post<{ club?: Advert[] } | null>('/api/advert/getnewbanner', { location_type: MEMBER_CODE_PLACE, ...body }, options)
  return answer?.club ?? []
}
