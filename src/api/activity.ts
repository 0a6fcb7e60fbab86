import { requestClient } from '@/utils/request/request'

export const getCookbookAllCategory = <Answer>(body: object) => requestClient.post<Answer>('/api/cookbook/allcategory', body)

export function getCookbooksByCategoryId<Answer>(body: object) {
  return requestClient.post<Answer>('/api/cookbook/getbycategoryid', body)
}

export const getScenceGoods = <Answer>(body: object) => requestClient.post<Answer>('api/scence/goods', body)
