import type { GoodsItem } from '@/api/goods'
import type { BusinessType } from '@/constants/goods'
import { queryClient } from '@/utils/query-client'
import { useAddressStore } from './modules/address'
import { useDeliveryStore } from './modules/delivery'
import { useStoreStore } from './modules/store'

interface DetailSubject {
  goodsId: string
  /** What the list holds that led to the goods. */
  businessType: BusinessType
  code?: string
  oldBookId?: string | null
  storeId?: string
}

/** Under this key the app keeps what it knows of a goods, here and now. */
export function getGoodsDetailKey({ goodsId, businessType, code, oldBookId = null, storeId = useStoreStore().storeId }: DetailSubject) {
  const { id, latitude, longitude, city } = useAddressStore().deliveryAddress
  const { deliveryType } = useDeliveryStore()
  return ['/api/goods/detail', goodsId, { address: { id, latitude, longitude, city }, deliveryType, code, oldBookId, storeId, businessType }] as const
}

/** So old is what a list knew; the page of the goods loads the rest at once. */
const FROM_LIST = 1
export const isListRecord = (updatedAt: number) => updatedAt === FROM_LIST

/** What a list knows of a goods shows at once on its own page, until that has loaded more. */
export function showBeforeDetail(goods: GoodsItem, businessType: BusinessType) {
  const key = getGoodsDetailKey({ goodsId: String(goods.goods_id), businessType })
  if (!queryClient.getQueryData(key))
    queryClient.setQueryData(key, goods, { updatedAt: FROM_LIST })
}
