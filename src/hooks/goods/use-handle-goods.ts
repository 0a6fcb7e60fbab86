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

/** The `errno` of a refused reduce for which the request client's own toast is enough. */
const TOLD_ALREADY = '300002'

const countInCart = ({ cart_num, quantity }: GoodsItem) => toNumber(cart_num ?? quantity)

const runAlone = oneAtATime()
const inThisCart = (goodsId: string) => [getShoppingContext(), goodsId].join()

/** Whether the goods is being added to the cart or taken out, no matter from which card or popup. */
export const isChanging = (goodsId: string) => runAlone.isBusy(inThisCart(goodsId))

/** Runs a change of a goods' pieces that is no tap on plus or minus, unless another change of the goods is running. */
export const changeAlone = <Result>(goodsId: string, task: () => Promise<Result>) => runAlone(inThisCart(goodsId), task)

/** Makes all pages load their counts again, because they may be wrong and the right ones are not known here. */
function askAnew() {
  useCartStore().tellChange()
  invalidateTabbarPageGoodsCache()
  renewOwnRecords()
}

/** Loads the counts again, unless the failure is a refusal: the cart may have changed although no answer came. */
export const followLostAnswer = (failure: unknown) => void (isRefusal(failure) || askAnew())

/** Returns the store's id if it isn't the current one. Such a store has its own cart, which no badge or list shows. */
export function otherStore(storeId?: Numeric) {
  return storeId && !isSameId(storeId, useStoreStore().storeId) ? String(storeId) : undefined
}

/**
 * Has to be called just before a request that changes the cart of a store, by default of the current one. Returns a
 * function for the answer, which takes the change in the number of goods and updates the badge. It returns false if the
 * customer, the store or the delivery type has changed meanwhile: in that case, the answer must not be shown.
 */
export function expectCartAnswer(storeId?: Numeric) {
  const cart = useCartStore()
  const isWanted = stillWanted(getShoppingContext)
  const isSameCustomer = stillWanted(getCustomer)
  const isSameNum = stillWanted(() => cart.num)

  return (change: number) => {
    if (!isWanted()) {
      // The counts for the new store or delivery type may have been loaded before this change.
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
 * Puts a goods into the cart, or takes one piece out. Further taps on the same goods are ignored until the first one is
 * completely done, including its `onSuccess`. Lists use `useCartGoods`, which also updates the count on all pages.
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

  /** `onFail` returns whether it has told the customer about the failure. If not, a toast does. */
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
