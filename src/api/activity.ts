import { requestClient } from '@/utils/request/request'

export const getCookbookAllCategory = <Answer>(body: object) => requestClient.post<Answer>('/api/cookbook/allcategory', body)

export function getCookbooksByCategoryId<Answer>(body: object) {
  return requestClient.post<Answer>('/api/cookbook/getbycategoryid', body)
}

export const getScenceGoods = <Answer>(body: object) => requestClient.post<Answer>('api/scence/goods', body)

export const getTryActivityGoodsList = <Answer>(body: object) => requestClient.post<Answer>('api/tryactivity/goodslist', body)

export const sendCoupon = <Answer>(body: object) => requestClient.post<Answer>('api/couponcollectioncenter/sendcoupon', body)

export const getScoreActivityList = <Answer>(body: object) => requestClient.post<Answer>('api/scoreactivity/list/', body)

export function exchangeScoreActivity<Answer>(body: object, showError = true) {
  return requestClient.post<Answer>('api/scoreactivity/exchange/', body, { showError })
}

export function cancelScoreActivityExchange<Answer>(body: object) {
  return requestClient.post<Answer>('api/scoreactivity/cancelexchange/', body)
}
