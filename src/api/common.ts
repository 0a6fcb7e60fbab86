import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { pickBy } from 'es-toolkit'
import { isId } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'

/** Returns the values that a scanned code stands for. Empty ones are left out. */
export async function sceneDecode<Scene extends Record<string, Numeric>>(body: { scene: string }, options?: CallOptions): Promise<Partial<Scene>> {
  return pickBy(await requestClient.post<Scene | null>('api/voucher/scenedecode', body, options) ?? {}, isId)
}

export const getIndexConfig = () => requestClient.post<{ is_report_data?: unknown }>('api/index/getconfig', undefined, { tellNoAnswer: false })

/** The token with which a file may be uploaded to the object storage. */
export const getUploadToken = () => requestClient.post<{ token: string }>('api/upload/gettoken/')
