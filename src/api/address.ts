import { requestClient } from '@/utils/request/request'

export const getAllAddresses = <Answer>(body: object) => requestClient.post<Answer>('api/address/all', body)

export const updateAddress = <Answer>(body: object) => requestClient.post<Answer>('api/address/update', body)
