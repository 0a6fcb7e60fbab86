import type { GoodsItem } from '@/api/goods'
import type { GoodsDetail } from '@/api/goods-detail'
import type { BusinessType } from '@/constants/goods'
import { queryClient } from '@/utils/query-client'
import { useAddressStore } from './modules/address'
import { useDeliveryStore } from './modules/delivery'
import { useStoreStore } from './modules/store'

interface DetailSubject {
  goodsId: string
  /** The business type of the goods list from which the customer came. */
  businessType: BusinessType
  code?: string
  oldBookId?: string | null
  storeId?: string
}

/** The details of a goods or, until they have loaded, only what a goods list knows of it (`isFromList`). */
export interface KnownGoods extends GoodsDetail {
  isFromList?: boolean
}

/** The cache key for the details of a goods, which depend on the address, the delivery type and the store. */
export function getGoodsDetailKey({ goodsId, businessType, code, oldBookId = null, storeId = useStoreStore().storeId }: DetailSubject) {
  const { id, latitude, longitude, city } = useAddressStore().deliveryAddress
  const { deliveryType } = useDeliveryStore()
  return ['/api/goods/detail', goodsId, { address: { id, latitude, longitude, city }, deliveryType, code, oldBookId, storeId, businessType }] as const
}

/** Fills an empty cache entry until the details have loaded. It counts as outdated, so that they load all the same. */
export function showMeanwhile(key: ReturnType<typeof getGoodsDetailKey>, goods: KnownGoods) {
  if (!queryClient.getQueryData(key))
    queryClient.setQueryData(key, goods, { updatedAt: 0 })
}

/** Lets the detail page show at once what a goods list knows of a goods, until the details have loaded. */
export function showBeforeDetail(goods: GoodsItem, businessType: BusinessType) {
  showMeanwhile(getGoodsDetailKey({ goodsId: String(goods.goods_id), businessType }), { ...goods, isFromList: true })
}
