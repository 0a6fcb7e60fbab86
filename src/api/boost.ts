import { requestClient } from '@/utils/request/request'

export const getBoostCouponList = <Answer>(body: object) => requestClient.post<Answer>('api/boost/boostCouponList', body)

export function getBoostMiniProgramCode(body: { boost_invite_id: string | number, width: number }) {
  return requestClient.post<string>('api/boost/miniProgramCode', body)
}

export function receiveCoupon<Answer>(body: object) {
  return requestClient.post<Answer>('api/boost/receiveCoupon', body, { showError: false, tellNoAnswer: true })
}
