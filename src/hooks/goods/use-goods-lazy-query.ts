import type { GoodsDetail } from '@/api/goods-detail'
import { computed, ref, shallowRef } from 'vue'
import { getGoodsDetail } from '@/api/goods-detail'
import { getShoppingContext } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { useStoreInfo } from '../place/use-store-info'

/** Loads the details of a goods when the caller needs them, with a new request each time. */
export function useGoodsLazyQuery(defaultGoodsId?: string) {
  const { getShopFields } = useStoreInfo()
  const data = shallowRef<GoodsDetail>()
  const running = ref(0)

  /** Also rejects if the customer, the store or the delivery type has changed meanwhile. */
  async function fetch(goodsId = defaultGoodsId) {
    if (!goodsId)
      throw new Error('没有商品id')
    const isWanted = stillWanted(getShoppingContext)
    running.value++
    try {
      const goods = await getGoodsDetail({ ...getShopFields(), goods_id: goodsId })
      if (!isWanted())
        throw new Error('门店已切换')
      data.value = goods
      return goods
    }
    catch (error) {
      console.error('获取商品信息失败：', error)
      throw new Error('获取商品信息失败', { cause: error })
    }
    finally {
      running.value--
    }
  }

  return [fetch, { data, loading: computed(() => running.value > 0), refetch: fetch }] as const
}
