import type { BatchAddFailure } from '@/api/batch-add'
import type { GoodsDetail } from '@/api/goods-detail'
import type { GoodsToAdd } from '@/utils/batch-add'
import { batchAddCartGoods } from '@/api/batch-add'
import { getGoodsDetails } from '@/api/goods-detail'
import { queueToast } from '@/constants/common'
import { BusinessType } from '@/constants/goods'
import { useCartStore } from '@/store/modules/cart'
import { useUserStore } from '@/store/modules/user'
import { getShoppingContext } from '@/store/shopping-context'
import {
  calculateAddNumber,
  checkCartNumber,
  getCurrentPrice,
  getHasPromotion,
  getNewGoodsInfo,
  getOriginalPrice,
} from '@/utils/batch-add'
import { updateGoodsInfoInCache } from '@/utils/goods-cache'
import { stillWanted } from '@/utils/late-answers'
import { whileLoading } from '@/utils/loading'
import { toNumber } from '@/utils/numeric'
import { useStoreInfo } from '../place/use-store-info'
import { useGoodsLazyQuery } from './use-goods-lazy-query'
import { expectCartAnswer, followLostAnswer } from './use-handle-goods'

type BatchAddErrorGroup = [title: string, goods: BatchAddFailure[]]

const hasChoice = ({ property_list, temporary_goods }: GoodsDetail) => Boolean(property_list?.length || temporary_goods?.length)

/**
 * Puts many goods into the cart with one request. The caller has to take these steps: `checkSpecification`, an entry
 * for each goods, `<SpecificationSelectionPopup>` for those that need a choice, `<BatchAddConfirmPopup>` for those that
 * are already in the cart, `batchAddGoods`, and `<AddCartErrorPop>` for each group that `checkPopupQueue` returns. The
 * caller also has to ignore a second tap. `useBatchAddFlow` does all this.
 */
export function useBatchAddGoods() {
  const user = useUserStore()
  const cart = useCartStore()
  const { storeId, getShopFields } = useStoreInfo()
  const [fetchGoods] = useGoodsLazyQuery()
  const errorGroups: BatchAddErrorGroup[] = []

  /** Loads the goods, or their special-price batch if there is one. Returns all, and those that need a choice. */
  async function checkSpecification(goodsIds: string[]): Promise<[GoodsDetail[], GoodsDetail[]]> {
    if (!user.isMember)
      throw new Error('未登录')
    if (!goodsIds.length) {
      queueToast('没有可以加购的商品')
      throw new Error('没有商品')
    }
    if (!storeId.value)
      throw new Error('没有门店')

    const isWanted = stillWanted(getShoppingContext)
    try {
      const goods = await whileLoading(() => fetchDetails(goodsIds))
      if (!isWanted())
        throw new Error('门店已切换')
      return [goods, goods.filter(hasChoice)]
    }
    catch (error) {
      console.error('批量获取商品信息失败：', error)
      throw new Error('批量获取商品信息失败', { cause: error })
    }
  }

  async function fetchDetails(goodsIds: string[]) {
    const goods = await getGoodsDetails({ ...getShopFields(), goods_id: goodsIds })
    return Promise.all(goods.map(one => one.temporary_goods_id ? fetchGoods(one.temporary_goods_id) : one))
  }

  /** Returns whether all goods are in the cart now. If not, `checkPopupQueue` returns the others. */
  async function batchAddGoods(goods: GoodsToAdd[]) {
    if (!storeId.value)
      throw new Error('没有门店')

    const takeAnswer = expectCartAnswer()
    const { store_id, delivery_type } = getShopFields()
    const goods_quantity_list = goods.map(({ cartNumber, ...item }) => item)
    let answer
    try {
      answer = await whileLoading(() => batchAddCartGoods({ delivery_type, store_id, goods_quantity_list }))
    }
    catch (error) {
      console.error('批量加购失败：', error)
      followLostAnswer(error)
      throw new Error('批量加购失败', { cause: error })
    }
    finally {
      cart.tellChange()
    }
    if (!takeAnswer(0))
      throw new Error('批量加购后门店已切换')

    const soldOut = answer?.less_quantity_info ?? []
    const overLimit = answer?.max_buy_number_info ?? []
    const refused = [...soldOut, ...overLimit]
    showCounts(goods, refused)
    if (soldOut.length)
      errorGroups.push(['以下商品已售罄，未加入购物车', soldOut])
    if (overLimit.length)
      errorGroups.push(['以下商品超出限购数量', overLimit])
    return !refused.length
  }

  /** Returns the next group of goods that were not added, with a title that says why, and removes it from the queue. */
  const checkPopupQueue = () => errorGroups.shift()

  return {
    getHasPromotion,
    getCurrentPrice,
    getOriginalPrice,
    getNewGoodsInfo,
    checkSpecification,
    checkCartNumber,
    calculateAddNumber,
    batchAddGoods,
    checkPopupQueue,
  }
}

/** Updates on all lists how many pieces are in the cart. For refused goods, the service has sent that number. */
function showCounts(added: GoodsToAdd[], refused: BatchAddFailure[]) {
  const counts = new Map<string, number>()
  for (const { goods_id, quantity, cartNumber } of added)
    counts.set(goods_id, (counts.get(goods_id) ?? cartNumber) + quantity)
  for (const { goods_id, cart_quantity } of refused)
    counts.set(String(goods_id), toNumber(cart_quantity))
  counts.forEach((cart_num, goodsId) => updateGoodsInfoInCache(goodsId, BusinessType.INSTANT_DELIVERY, { cart_num }))
}
