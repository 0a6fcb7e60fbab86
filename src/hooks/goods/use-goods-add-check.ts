import type { MaybeRefOrGetter } from 'vue'
import type { GoodsItem } from '@/api/goods'
import { computed, toValue } from 'vue'
import { queueToast } from '@/constants/common'
import { DeliveryType } from '@/constants/delivery'
import { BookDeliveryType, BusinessType, CartType, MOST_PIECES } from '@/constants/goods'
import { useDeliveryStore } from '@/store/modules/delivery'
import { isFlashSaleGoods, isFlashSoldOutGoods, isFlashStockGone } from '@/utils/goods'
import { numberOr, toNumber } from '@/utils/numeric'

/** Returns the days that the customer can choose for a pre-sale goods. There are none for parcels. */
function getDays({ business_type, book_config }: GoodsItem) {
  const isBooked = business_type === BusinessType.PRE_SALE
    && book_config?.book_delivery_type !== BookDeliveryType.EXPRESS_DELIVERY
  const days = book_config?.delivery_time_range
  return isBooked && Array.isArray(days) ? days : []
}

/** Whether more pieces can be added to the current `count`, and with which delivery time if the goods is a pre-sale. */
export function useGoodsAddCheck(
  goods: MaybeRefOrGetter<GoodsItem | null | undefined>,
  count: MaybeRefOrGetter<number | undefined>,
) {
  const delivery = useDeliveryStore()
  const pieces = () => toNumber(toValue(count))
  /** How many pieces there are before the last of the new ones is added. */
  const piecesBefore = (more: number) => pieces() + more - 1

  const when = (test: (record: GoodsItem) => boolean) => computed(() => {
    const record = toValue(goods)
    return record ? test(record) : false
  })

  const isFlashSale = when(isFlashSaleGoods)
  const isFlashSoldOut = when(isFlashSoldOutGoods)
  const isShowFlashSale = when(record => isFlashSaleGoods(record)
    && (isFlashStockGone(record) ? !record.temporary_goods_id : toNumber(record.less_quantity_rate) !== 0))

  /** Pieces at the taste-fresh price don't count, and there is no limit if the customer collects the order. */
  function isOverOrderLimit({ taste_fresh_bill_id, taste_fresh_num, max_buy_number }: GoodsItem, more = 1) {
    if (delivery.deliveryType === DeliveryType.SELF || taste_fresh_bill_id)
      return false
    const limit = toNumber(max_buy_number)
    return limit > 0 && piecesBefore(more) - toNumber(taste_fresh_num) >= limit
  }
  const isOverStock = ({ true_quantity, quantity }: GoodsItem, more = 1) =>
    piecesBefore(more) >= (true_quantity ?? quantity ?? Infinity)
  /** Goes by the pieces in the cart (`cart_num`), even where `count` is another number. */
  const isOverTasteLimit = ({ cart_type, limit_stock, cart_num }: GoodsItem, more = 1) =>
    cart_type === CartType.TASTE_FRESH && (limit_stock ?? Infinity) < toNumber(cart_num) + more

  const isLimitReached = when(record => isOverOrderLimit(record))
  const isAddLimitReached = when(record => isOverStock(record))
  const isTasteLimitReached = when(record => isOverTasteLimit(record))

  const isPresaleCanSelectTime = when((record) => {
    const days = getDays(record)
    return days.length > 1 || (days.length === 1 && days[0].period?.length !== 1)
  })
  const isPresaleTimeInvalid = when((record) => {
    const days = getDays(record)
    const chosen = record.select_delivery_at
    if (!days.length || !chosen)
      return days.length > 0
    return Boolean(chosen.period) && !days.some(({ date, period }) => date === chosen.date && period?.includes(chosen.period))
  })

  function getPreSaleTimeParams(): { delivery_date?: string, delivery_period?: string } {
    const record = toValue(goods)
    const [firstDay] = record ? getDays(record) : []
    if (!firstDay)
      return {}
    if (pieces() < 1)
      return { delivery_date: firstDay.date ?? '', delivery_period: firstDay.period?.[0] ?? '' }
    const chosen = record?.select_delivery_at
    return chosen ? { delivery_date: chosen.date || '', delivery_period: chosen.period || '' } : {}
  }

  /** Returns whether the pieces can be added. If not, a toast says why. Returns nothing if there is no goods. */
  function checkBeforeAdd(more = 1) {
    const record = toValue(goods)
    if (!record)
      return
    const refusal = findRefusal(record, more)
    queueToast(refusal)
    return !refusal
  }

  function findRefusal(record: GoodsItem, more: number) {
    const { limit_stock, limit_amount, user_less_quantity, max_buy_number } = record
    if (pieces() <= MOST_PIECES && piecesBefore(more) >= MOST_PIECES)
      return '不能加购更多啦~'
    if (isOverTasteLimit(record, more))
      return `最多只可购买${limit_stock}件`
    if (isOverStock(record, more))
      return '库存不足'
    if (isFlashSale.value && piecesBefore(more) >= numberOr(Infinity, user_less_quantity)) {
      if (!limit_amount)
        return '活动商品库存不足'
      return pieces() > 0 ? '不能购买更多啦~' : '已达到该商品限购数量~'
    }
    if (isOverOrderLimit(record, more))
      return `该商品每单限购${max_buy_number}件`
  }

  return {
    isFlashSale,
    isFlashSoldOut,
    isShowFlashSale,
    isLimitReached,
    isAddLimitReached,
    isTasteLimitReached,
    isPresaleCanSelectTime,
    isPresaleTimeInvalid,
    getPreSaleTimeParams,
    checkBeforeAdd,
  }
}

export type GoodsAddCheck = ReturnType<typeof useGoodsAddCheck>
