import type { FilteredGoods, GoodsFilterBody, PlaceOfSale } from './category'
import type { GoodsItem } from './goods'
import type { HotWordJump } from '@/constants/search'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export interface HotWord {
  title: string
  jump_type: HotWordJump
  /** The page, or the path within the other mini program. */
  url?: string
  app_id?: string
  /** A small icon before the title. */
  pic?: string
  /** "base": the word stands out. */
  source?: string
}

export interface SearchSuggestions {
  /** Goes along with the search that follows. */
  request_id: string
  list: { suggestion: string }[]
}

export interface FoundGoods extends FilteredGoods {
  /** What is sold out; `list` holds the rest. */
  lack_list?: GoodsItem[] | null
}

export function getHotWords(body: PlaceOfSale & { company_id: string }) {
  return requestClient.post<{ hot_words?: HotWord[] | null } | null>('api/searchbarrule/info', body)
}

export function getSearchSuggestions(body: PlaceOfSale & { keyword: string }) {
  return requestClient.post<SearchSuggestions>('api/goods/searchwords', body, { tellNoAnswer: false })
}

export function searchGoods(body: PlaceOfSale & GoodsFilterBody & { keyword: string, from_request_id: string, is_new_structure: 1 }, options?: CallOptions) {
  return requestClient.post<FoundGoods>('api/store/goodssearch', body, options)
}
