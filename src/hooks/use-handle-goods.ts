import type { AddGoodsAnswer, CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'
import { addCartGoods, decreaseCartGoods } from '@/api'
import { queueToast } from '@/constants/common'
import { CartType } from '@/constants/goods'
import { useCartStore } from '@/store/modules/cart'
import { toNumber } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { envelopeOf } from '@/utils/request/answer'
import { storage } from '@/utils/storage'
import { useStoreInfo } from './use-store-info'
import { useTracker } from './use-tracker'

/** Storage key of the properties that were chosen last, as `SelectedProperty`. */
export const SELECTED_PROPERTY_KEY = 'selectedProperty'

export interface SelectedProperty {
  goodsId: string
  propertyIdList: (number | string)[]
}

/** `errno` of a reduce whose refusal the request client has told well enough. */
const TOLD_ALREADY = '300002'

const countInCart = ({ cart_num, quantity }: GoodsItem) => toNumber(cart_num ?? quantity)

/**
 * Puts one goods of a list into the cart and takes it out again. A second tap on it waits for nothing: it is dropped.
 * Lists use `useCartGoods`, which also shows the new count wherever the goods stands.
 */
export function useHandleGoods() {
  const cart = useCartStore()
  const { storeId, deliveryType } = useStoreInfo()
  const { trackAddToCart } = useTracker()
  const runAlone = oneAtATime()

  const commonFields = ({ goods_id, h6_uuid, business_type }: GoodsItem) =>
    ({ goods_id, h6_uuid, business_type, store_id: storeId.value, delivery_type: deliveryType.value })

  /** With `onFail` the caller tells the customer why the service refused, and nothing is thrown. */
  function addToCart(
    goods: GoodsItem,
    fields: CartFields = {},
    onSuccess?: (answer: AddGoodsAnswer | null) => void,
    onFail?: (failure: unknown) => void,
  ) {
    return runAlone(goods.goods_id, async () => {
      const { taste_fresh_bill_id, goods_tag_id, goods_rank, cart_type } = goods
      let answer
      try {
        answer = await addCartGoods({
          ...commonFields(goods),
          goods_tag_id,
          goods_rank_id: goods_rank?.rank_id ?? '',
          bill_id: taste_fresh_bill_id,
          type: taste_fresh_bill_id ? CartType.TASTE_FRESH : cart_type || CartType.REGULAR,
          ...fields,
        }, !onFail)
      }
      catch (failure) {
        if (onFail) {
          onFail(failure)
          return
        }
        throw new Error('加购失败', { cause: failure })
      }

      queueToast(answer?.taste_fresh_msg)
      if (!countInCart(goods))
        cart.updateCartNum(1)
      onSuccess?.(answer)
      rememberProperties(goods, fields)
      trackAddToCart(goods)
      return answer
    })
  }

  /** `onFail` answers whether it has told the customer. */
  function reduceFromCart(
    goods: GoodsItem,
    fields: CartFields = {},
    onSuccess?: (answer: unknown) => void,
    onFail?: (failure: unknown) => boolean | void,
  ) {
    return runAlone(goods.goods_id, async () => {
      const { taste_fresh_bill_id, try_activity_id } = goods
      let answer
      try {
        answer = await decreaseCartGoods({
          ...commonFields(goods),
          taste_fresh_bill_id,
          try_activity_id: try_activity_id ?? '',
          ...fields,
        })
      }
      catch (failure) {
        console.error(failure)
        const { errno, errmsg } = envelopeOf(failure)
        if (errno !== TOLD_ALREADY && !onFail?.(failure))
          queueToast(errmsg)
        throw new Error('减购失败', { cause: failure })
      }

      if (countInCart(goods) === 1)
        cart.updateCartNum(-1)
      onSuccess?.(answer)
      return answer
    })
  }

  return { addToCart, reduceFromCart }
}

function rememberProperties({ goods_id }: GoodsItem, { property_value_id_list: chosen }: CartFields) {
  if (!chosen?.length)
    return
  const selected: SelectedProperty = { goodsId: goods_id, propertyIdList: chosen }
  storage.set(SELECTED_PROPERTY_KEY, selected)
}
