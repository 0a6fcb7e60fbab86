import { requestClient } from '@/utils/request/request'

export const getInvoiceDetail = <Answer>(body: object) => requestClient.post<Answer>('api/invoice/getDetail/', body)

export const searchInvoiceTitle = <Answer>(body: object) => requestClient.post<Answer>('api/invoice/titleSearch/', body)
