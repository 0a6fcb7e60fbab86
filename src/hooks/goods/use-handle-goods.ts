import type { AddGoodsAnswer, CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'
import type { Numeric } from '@/utils/numeric'
import { addCartGoods, decreaseCartGoods } from '@/api/cart'
import { queueToast } from '@/constants/common'
import { CartType } from '@/constants/goods'
import { useCartStore } from '@/store/modules/cart'
import { useStoreStore } from '@/store/modules/store'
import { getCustomer, getShoppingContext } from '@/store/shopping-context'
import { invalidateTabbarPageGoodsCache } from '@/utils/goods-cache'
import { stillWanted } from '@/utils/late-answers'
import { isSameId, toNumber } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { renewOwnRecords } from '@/utils/query-client'
import { envelopeOf } from '@/utils/request/answer'
import { isRefusal } from '@/utils/request/failure'
import { storage } from '@/utils/storage'
import { useTracker } from '../page/use-tracker'
import { useStoreInfo } from '../place/use-store-info'

/** Storage key of the properties that were chosen last, as `SelectedProperty`. */
export const SELECTED_PROPERTY_KEY = 'selectedProperty'

export interface SelectedProperty {
  goodsId: string
  propertyIdList: (number | string)[]
}

/** `errno` of a reduce whose refusal the request client has told well enough. */
const TOLD_ALREADY = '300002'

const countInCart = ({ cart_num, quantity }: GoodsItem) => toNumber(cart_num ?? quantity)

const runAlone = oneAtATime()
const inThisCart = (goodsId: string) => [getShoppingContext(), goodsId].join()

/** The goods is on its way into the cart or out of it, whichever card or sheet asked for that. */
export const isChanging = (goodsId: string) => runAlone.isBusy(inThisCart(goodsId))

/** For what changes the pieces of a goods in another way: dropped while they are changing, and taps on plus and minus meanwhile. */
export const changeAlone = <Result>(goodsId: string, task: () => Promise<Result>) => runAlone(inThisCart(goodsId), task)

/** The counts on screen may be wrong, and nobody here knows by how much: all that shows them asks anew. */
function askAnew() {
  useCartStore().tellChange()
  invalidateTabbarPageGoodsCache()
  renewOwnRecords()
}

/** The cart may have taken a change although no answer came. */
export const followLostAnswer = (failure: unknown) => void (isRefusal(failure) || askAnew())

/** Names a store that is not the current one: its cart is another, and neither badge nor lists show that. */
export function otherStore(storeId?: Numeric) {
  return storeId && !isSameId(storeId, useStoreStore().storeId) ? String(storeId) : undefined
}

/**
 * Called with the request, and with the store whose cart it changes. What it gives takes the answer: it changes the
 * number of goods on the badge, and tells whether the customer still shops here. Nobody else may see anything of it.
 */
export function expectCartAnswer(storeId?: Numeric) {
  const cart = useCartStore()
  const isWanted = stillWanted(getShoppingContext)
  const isSameCustomer = stillWanted(getCustomer)
  const isSameNum = stillWanted(() => cart.num)

  return (change: number) => {
    if (!isWanted()) {
      // The new store's or mode's counts may be from before this change.
      if (isSameCustomer())
        askAnew()
      return false
    }
    if (otherStore(storeId))
      return true
    const mayBeCounted = change && !isSameNum()
    cart.updateCartNum(change)
    if (mayBeCounted)
      cart.fetchCartNum()
    return true
  }
}

/**
 * Puts one goods of a list into the cart and takes it out again. A second tap on it waits for nothing: it is dropped,
 * until all that follows the first one is done.
 * Lists use `useCartGoods`, which also shows the new count wherever the goods stands.
 */
export function useHandleGoods() {
  const { storeId, deliveryType } = useStoreInfo()
  const { trackAddToCart } = useTracker()

  const commonFields = ({ goods_id, h6_uuid, business_type }: GoodsItem) =>
    ({ goods_id, h6_uuid, business_type, store_id: storeId.value, delivery_type: deliveryType.value })

  /** With `onFail` the caller tells the customer why the service refused, and nothing is thrown. */
  function addToCart(
    goods: GoodsItem,
    fields: CartFields = {},
    onSuccess?: (answer: AddGoodsAnswer | null) => unknown,
    onFail?: (failure: unknown) => void,
  ) {
    return runAlone(inThisCart(goods.goods_id), async () => {
      const takeAnswer = expectCartAnswer(fields.store_id)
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
        followLostAnswer(failure)
        if (onFail)
          return void onFail(failure)
        throw new Error('加购失败', { cause: failure })
      }

      if (!takeAnswer(countInCart(goods) ? 0 : 1))
        return
      queueToast(answer?.taste_fresh_msg)
      const following = onSuccess?.(answer)
      rememberProperties(goods, fields)
      trackAddToCart(goods)
      await following
      return answer
    })
  }

  /** `onFail` answers whether it has told the customer. */
  function reduceFromCart(
    goods: GoodsItem,
    fields: CartFields = {},
    onSuccess?: (answer: unknown) => unknown,
    onFail?: (failure: unknown) => boolean | void,
  ) {
    return runAlone(inThisCart(goods.goods_id), async () => {
      const takeAnswer = expectCartAnswer(fields.store_id)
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
        followLostAnswer(failure)
        const { errno, errmsg } = envelopeOf(failure)
        if (errno !== TOLD_ALREADY && !onFail?.(failure))
          queueToast(errmsg)
        throw new Error('减购失败', { cause: failure })
      }

      if (!takeAnswer(countInCart(goods) === 1 ? -1 : 0))
        return
      await onSuccess?.(answer)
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
