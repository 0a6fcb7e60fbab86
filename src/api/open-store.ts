import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

/** The contents of the form on which customers suggest a place for a new store. */
export interface OpenStoreConfig {
  /** The reasons to choose from. */
  season?: string[] | null
  title?: string | null
  /** HTML. */
  ueditor?: string | null
}

export interface OpenStoreSuggestion {
  /** The name of the place, not its district. */
  district: string
  address: string
  latitude: string
  longitude: string
  reason: string
  desc: string
  contact: string
  mobile: string
  pics: string[]
}

export interface OpenStoreSuggestionRecord extends Pick<OpenStoreSuggestion, 'district' | 'reason' | 'desc'> {
  /** Unix seconds. */
  created_time: Numeric
  pics?: string[] | null
}

export const getOpenStoreConfig = (options?: CallOptions) => requestClient.post<OpenStoreConfig | null>('api/suggest/openstore/', undefined, options)

export const saveOpenStore = (suggestion: OpenStoreSuggestion) => requestClient.write('api/suggest/saveopenstore/', suggestion)

export function getMyOpenStore(body: { page: number, count: number }, options?: CallOptions) {
  return requestClient.post<{ list?: OpenStoreSuggestionRecord[] | null } | null>('api/suggest/myopenstore/', body, options)
}
