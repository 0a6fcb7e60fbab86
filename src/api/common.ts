import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

/** What a scanned code stands for. */
export const sceneDecode = <Answer>(body: { scene: string }, options?: CallOptions) => requestClient.post<Answer>('api/voucher/scenedecode', body, options)

export const getIndexConfig = () => requestClient.post<{ is_report_data?: unknown }>('api/index/getconfig', undefined, { tellNoAnswer: false })

/** The token with which a file may be uploaded to the object storage. */
export const getUploadToken = () => requestClient.post<{ token: string }>('api/upload/gettoken/')
