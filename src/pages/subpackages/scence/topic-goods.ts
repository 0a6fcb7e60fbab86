import type { DeliveryType } from '@/constants/delivery'
import type { CallOptions } from '@/utils/request/request'
import { getScenceGoods } from '@/api/scenes'

export interface TopicQuestion {
  id: string
  storeId: string
  deliveryType: DeliveryType
  /** None: all goods of the topic. */
  currentTag: string | null
}

/** The page fetches the goods before the sheet opens, which then finds them under the same key. */
export const topicGoodsKey = (question: TopicQuestion) => ['/api/scence/goods', question]

export async function askTopicGoods({ id, storeId, deliveryType, currentTag }: TopicQuestion, call?: CallOptions) {
  return await getScenceGoods({ topic_id: id, tag: currentTag ?? '', store_id: storeId, delivery_type: deliveryType }, call) ?? null
}
