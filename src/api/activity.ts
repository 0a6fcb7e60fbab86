import type { DeliveryType } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

export const getCookbookAllCategory = <Answer>(body: object) => requestClient.post<Answer>('/api/cookbook/allcategory', body)

export function getCookbooksByCategoryId<Answer>(body: object) {
  return requestClient.post<Answer>('/api/cookbook/getbycategoryid', body)
}

export const getScenceGoods = <Answer>(body: object) => requestClient.post<Answer>('api/scence/goods', body)

export const getTryActivityGoodsList = <Answer>(body: object) => requestClient.post<Answer>('api/tryactivity/goodslist', body)

export const sendCoupon = <Answer>(body: object) => requestClient.post<Answer>('api/couponcollectioncenter/sendcoupon', body)

export const getScoreActivityList = <Answer>(body: object) => requestClient.post<Answer>('api/scoreactivity/list/', body)

/** What the points shop offers, as the services number it. */
export enum PointsExchangeType {
  /** Goes into the cart. */
  GOODS = 1,
  COUPON = 2,
  /** A code for a shop of another brand. */
  CODE = 3,
}

/** What an exchange has to know of a goods, coupon or code of the points shop. */
export interface PointsItem {
  items_id: Numeric
  score_num?: Numeric
  /** To be paid at the checkout beside the points. */
  other_price?: Numeric
  /** Any value but 0: it can't be had now. */
  is_lack?: Numeric
  /** Pieces that the member has; the list of what was exchanged has them under the other name. */
  user_num?: Numeric
  exchange_num?: Numeric
}

interface PointsItemBody {
  store_id: string
  delivery_type: DeliveryType
  items_id: Numeric
}

/** Without `showError` the caller tells why the service refused; a lost connection is told in any case. */
export function exchangeScoreActivity(body: PointsItemBody & { city: string }, showError = true) {
  return requestClient.post('api/scoreactivity/exchange/', body, { showError, tellNoAnswer: true })
}

export function cancelScoreActivityExchange(body: PointsItemBody & { quantity: number }) {
  return requestClient.post('api/scoreactivity/cancelexchange/', body)
}
