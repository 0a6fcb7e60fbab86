import type { AddCollectionBody, CollectionAnswer, GoodsItem } from '@/api/goods'
import { computed } from 'vue'
import { addGoodsCollection, cancelGoodsCollection } from '@/api/goods'
import { queueToast } from '@/constants/common'
import { BusinessType } from '@/constants/goods'
import { getCustomer } from '@/store/shopping-context'
import { updateGoodsInfoInCache } from '@/utils/goods-cache'
import { stillWanted } from '@/utils/late-answers'
import { toNumber } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { queryClient } from '@/utils/query-client'
import { useStoreInfo } from '../place/use-store-info'

interface AddOptions {
  storeId?: number | string
  successToast?: string
}

type CollectionState = Pick<GoodsItem, 'is_collection' | 'collection_id'>

function toCollectionState(answer: CollectionAnswer | null): CollectionState {
  const id = answer?.collection_id
  return { is_collection: toNumber(answer?.is_collected), collection_id: id ? String(id) : undefined }
}

function buildAddCollectionParams({ goods_id, h6_uuid }: GoodsItem, store_id: number | string): AddCollectionBody {
  return { goods_id, h6_uuid, store_id }
}

/** Adds goods to the customer's favourites or removes them, one request at a time. All lists show the result. */
export function useGoodsCollection() {
  const { storeId: currentStoreId } = useStoreInfo()
  const once = oneAtATime()

  /** Returns the new state, or false if nothing new has to be shown. The request client tells of a failure. */
  const change = async (request: () => Promise<CollectionState>, toast: string, goodsId?: string) => await once('change', async () => {
    const isWanted = stillWanted(getCustomer)
    try {
      const state = await request()
      if (!isWanted())
        return false
      queueToast(toast)
      if (goodsId)
        updateGoodsInfoInCache(goodsId, BusinessType.ALL, state)
      queryClient.invalidateQueries({ queryKey: ['/api/goodscollection/collectionlist/'] })
      return state
    }
    catch (error) {
      console.error(error)
      return false
    }
  }) ?? false

  /** Takes a goods, or the fields of the request as they are. */
  function addCollection(goods: AddCollectionBody | GoodsItem, { storeId, successToast = '收藏成功' }: AddOptions = {}) {
    const isRequest = 'store_id' in goods && !('business_type' in goods)
    const body = isRequest ? goods : buildAddCollectionParams(goods, storeId ?? currentStoreId.value)
    return change(async () => {
      const state = toCollectionState(await addGoodsCollection(body))
      return { ...state, is_collection: state.is_collection || 1 }
    }, successToast, String(body.goods_id))
  }

  async function cancelCollection(collectionId?: number | string, { goodsId }: { goodsId?: string } = {}) {
    if (!collectionId)
      return false
    return change(async () => toCollectionState(await cancelGoodsCollection(collectionId)), '已取消收藏', goodsId)
  }

  async function toggleCollection(goods: GoodsItem, isCollected = Boolean(goods.is_collection), options: Pick<AddOptions, 'successToast'> = {}) {
    if (!isCollected)
      return addCollection(goods, options)
    if (!goods.collection_id) {
      console.error('[商品收藏] 缺少 collection_id，无法取消收藏')
      return false
    }
    return cancelCollection(String(goods.collection_id), { goodsId: goods.goods_id })
  }

  return { isRequesting: computed(() => once.isBusy('change')), addCollection, cancelCollection, toggleCollection, buildAddCollectionParams }
}
