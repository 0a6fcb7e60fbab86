import type { RecommendCard } from './home'
import type { DeliveryType } from '@/constants/delivery'
import type { CallOptions } from '@/utils/request/request'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

interface RecommendationsBody {
  store_id: string
  delivery_type: DeliveryType
  company_id?: string | null
  topic_category_id: string
  topic_id: string
}

/** Loads all cards of one tab in the home page's recommendations. */
export async function getRecommendations(body: RecommendationsBody, options?: CallOptions) {
  return listOf(await requestClient.post<RecommendCard[] | null>('api/store/getindexcategory', body, options))
}
