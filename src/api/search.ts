import type { FilteredGoods, GoodsFilterBody, PlaceOfSale } from './category'
import type { GoodsItem } from './goods'
import type { HotWordJump } from '@/constants/search'
import type { CallOptions } from '@/utils/request/request'
import { listOf, withLists } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

export interface HotWord {
  title: string
  jump_type: HotWordJump
  /** The page to open, or the path within another mini program. */
  url?: string
  app_id?: string
  /** A small icon before the title. */
  pic?: string
  /** "base": the word is highlighted. */
  source?: string
}

export interface SearchSuggestions {
  /** Sent with the search that follows, as `from_request_id`. */
  request_id: string
  list: { suggestion: string }[]
}

export interface FoundGoods extends FilteredGoods {
  /** What is sold out; `list` holds the rest. */
  lack_list: GoodsItem[]
}

export async function getHotWords(body: PlaceOfSale & { company_id: string }) {
  return listOf((await requestClient.post<{ hot_words?: HotWord[] | null } | null>('api/searchbarrule/info', body))?.hot_words)
}

export async function getSearchSuggestions(body: PlaceOfSale & { keyword: string }) {
  return withLists(await requestClient.post<SearchSuggestions | null>('api/goods/searchwords', body, { tellNoAnswer: false }), 'list')
}

export async function searchGoods(body: PlaceOfSale & GoodsFilterBody & { keyword: string, from_request_id: string, is_new_structure: 1 }, options?: CallOptions) {
  return withLists(await requestClient.post<FoundGoods | null>('api/store/goodssearch', body, options), 'list', 'lack_list', 'business_type')
}
