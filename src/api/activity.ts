/*
 * Posts a body to `api/scence/goods`; the caller chooses the answer type, which isn't checked at
 * run time.
 */
import { requestClient } from '@/utils/request/request'

export const getScenceGoods = <Answer>(body: object) => requestClient.post<Answer>('api/scence/goods', body)
