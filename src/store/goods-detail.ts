import type { GoodsItem } from '@/api/goods'
import type { GoodsDetail } from '@/api/goods-detail'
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

/** What the app knows of a goods: all, or until that has loaded only what stood on a list. */
export interface KnownGoods extends GoodsDetail {
  isFromList?: boolean
}

/** Under this key the app keeps what it knows of a goods, here and now. */
export function getGoodsDetailKey({ goodsId, businessType, code, oldBookId = null, storeId = useStoreStore().storeId }: DetailSubject) {
  const { id, latitude, longitude, city } = useAddressStore().deliveryAddress
  const { deliveryType } = useDeliveryStore()
  return ['/api/goods/detail', goodsId, { address: { id, latitude, longitude, city }, deliveryType, code, oldBookId, storeId, businessType }] as const
}

/** Fills the time until the goods has loaded under this key: it counts as outdated from the start. */
export function showMeanwhile(key: ReturnType<typeof getGoodsDetailKey>, goods: KnownGoods) {
  if (!queryClient.getQueryData(key))
    queryClient.setQueryData(key, goods, { updatedAt: 0 })
}

/** What a list knows of a goods shows at once on its own page, until that has loaded more. */
export function showBeforeDetail(goods: GoodsItem, businessType: BusinessType) {
  showMeanwhile(getGoodsDetailKey({ goodsId: String(goods.goods_id), businessType }), { ...goods, isFromList: true })
}
