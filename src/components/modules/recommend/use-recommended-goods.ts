import { useQuery } from '@tanstack/vue-query'
import { computed } from 'vue'
import { getRecommendGoods } from '@/api/goods'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'
import { getShoppingContext } from '@/store/shopping-context'
import { tellOnce } from '@/utils/query-client'

interface RecommendSettings {
  module: string
  goodsIds?: string[]
}

const MOST_GOODS = 50
/** The place in the cart, as the service counts places. */
const CART_POSITION = 4

/** What the current store recommends to a customer who is logged in; nothing to a guest. */
export function useRecommendedGoods(settings: RecommendSettings) {
  const user = useUserStore()
  const { storeId, deliveryType } = useStoreInfo()

  const inCart = computed(() => settings.module === 'CART_RECOMMEND')
  const goodsIds = computed(() => settings.goodsIds ?? [])

  const isWanted = computed(() => user.isLogin && Boolean(storeId.value) && (!inCart.value || Array.isArray(settings.goodsIds)))

  // A getter, since the cache asks `placeholderData` again only when that is a new function.
  const { data, isError, refetch } = useQuery(() => ({
    queryKey: ['/api/store/getrecommendgoods', { storeId, deliveryType, inCart, goodsIds }],
    // The goods stay while others are looked for: the page would jump under the shopper's finger.
    placeholderData: (former, query) => query?.meta?.shopping === getShoppingContext() ? former : undefined,
    meta: { shopping: getShoppingContext() },
    queryFn: context => getRecommendGoods({
      store_id: storeId.value,
      delivery_type: deliveryType.value,
      recommend_type: 'like',
      recommend_num: MOST_GOODS,
      ...inCart.value && { position: CART_POSITION, goods_ids: goodsIds.value },
    }, tellOnce(context)),
    enabled: isWanted,
  }))

  return {
    // A query that is switched off still gives what it found before.
    goodsList: computed(() => isWanted.value && Array.isArray(data.value) ? data.value : []),
    hasFailed: computed(() => isWanted.value && isError.value && !data.value),
    refetch,
  }
}
