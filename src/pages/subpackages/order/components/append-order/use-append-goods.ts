import { getRecommendGoods } from '@/api/goods'
import { BusinessType } from '@/constants/goods'
import { useAnswer } from '@/hooks/page/use-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

const MOST_GOODS = 50

/** Loads recommended goods that can be added to a paid order: only instant ones, which the store packs itself. */
export function useAppendGoods() {
  const { storeId, deliveryType } = useStoreInfo()

  return useAnswer({
    queryKey: () => ['/api/store/getrecommendgoods', { storeId: storeId.value, deliveryType: deliveryType.value, appendOrder: true, isLogin: true }],
    async ask(call) {
      const goods = await getRecommendGoods({
        store_id: storeId.value,
        delivery_type: deliveryType.value,
        recommend_type: 'like',
        recommend_num: MOST_GOODS,
      }, call)
      return Array.isArray(goods) ? goods.filter(({ business_type }) => business_type === BusinessType.INSTANT_DELIVERY) : []
    },
    forMembers: true,
    enabled: () => Boolean(storeId.value),
    keepsAnswer: true,
  })
}
