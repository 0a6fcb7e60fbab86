import { computed } from 'vue'
import { getRecommendGoods } from '@/api/goods'
import { useAnswer } from '@/hooks/page/use-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'

interface RecommendSettings {
  module: string
  goodsIds?: string[]
}

const MOST_GOODS = 50
/** The service's number for a list in the cart. */
const CART_POSITION = 4

/** Loads what the current store recommends to a customer who is logged in; nothing for a guest. */
export function useRecommendedGoods(settings: RecommendSettings) {
  const user = useUserStore()
  const { storeId, deliveryType } = useStoreInfo()

  const inCart = () => settings.module === 'CART_RECOMMEND'
  const isWanted = computed(() => user.isLogin && Boolean(storeId.value) && (!inCart() || Array.isArray(settings.goodsIds)))
  const getBody = () => ({
    store_id: storeId.value,
    delivery_type: deliveryType.value,
    recommend_type: 'like',
    recommend_num: MOST_GOODS,
    ...inCart() && { position: CART_POSITION, goods_ids: settings.goodsIds ?? [] },
  })

  const { answer, isError, reload } = useAnswer({
    queryKey: () => ['/api/store/getrecommendgoods', getBody()],
    ask: call => getRecommendGoods(getBody(), call),
    enabled: isWanted,
    // Otherwise the page would jump under the customer's finger.
    keepsAnswer: true,
  })

  return {
    // A query that is switched off still gives what it found before.
    goodsList: computed(() => isWanted.value && Array.isArray(answer.value) ? answer.value : []),
    hasFailed: computed(() => isWanted.value && isError.value && !answer.value),
    refetch: reload,
  }
}
