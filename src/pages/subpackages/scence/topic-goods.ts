import type { DeliveryType } from '@/constants/delivery'
import type { CallOptions } from '@/utils/request/request'
import { getScenceGoods } from '@/api/scenes'

export interface TopicQuestion {
  id: string
  storeId: string
  deliveryType: DeliveryType
  /** Null for all goods of the topic. */
  currentTag: string | null
}

/** The cache key of a topic's goods. The page loads them before it opens the sheet, which finds them under this key. */
export const topicGoodsKey = (question: TopicQuestion) => ['/api/scence/goods', question]

export async function askTopicGoods({ id, storeId, deliveryType, currentTag }: TopicQuestion, call?: CallOptions) {
  return await getScenceGoods({ topic_id: id, tag: currentTag ?? '', store_id: storeId, delivery_type: deliveryType }, call) ?? null
}
