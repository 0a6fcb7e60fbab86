import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

/** An entry in the help centre's lists. A category has a `name`, an article a `title`. */
export interface HelpEntry {
  id: Numeric
  name?: string
  title?: string
  /** 1: the category contains further categories, not articles. */
  is_exist_category?: Numeric
}

function ask<Answer>(call: string, body: { store_id: string, id?: string }, options?: CallOptions) {
  return requestClient.post<Answer | null>(`api/helpcenter/${call}/`, body, options)
}

export const getHelpIndex = async (store_id: string, options?: CallOptions) => listOf(await ask<HelpEntry[]>('index', { store_id }, options))
export const getHelpSubcategories = async (store_id: string, id: string, options?: CallOptions) => listOf(await ask<HelpEntry[]>('category', { store_id, id }, options))
export const getHelpArticles = async (store_id: string, id: string, options?: CallOptions) => listOf(await ask<HelpEntry[]>('list', { store_id, id }, options))
export const getHelpContent = (store_id: string, id: string, options?: CallOptions) => ask<{ content?: string | null }>('content', { store_id, id }, options)
