import type { CartFields } from '@/api/cart'
import type { ExchangeOffer } from '@/api/cart-data'
import type { GoodsItem } from '@/api/goods'
import { computed, shallowRef, watch } from 'vue'
import { getExchangeGoods } from '@/api/promotions'
import { findExchangeObstacle } from '@/components/modules/cart/exchange-rules'
import { queueToast } from '@/constants/common'
import { CartType } from '@/constants/goods'
import { useHandleGoods } from '@/hooks/goods/use-handle-goods'
import { useCartStore } from '@/store/modules/cart'
import { useDeliveryStore } from '@/store/modules/delivery'
import { isSet, numberOr, toNumber } from '@/utils/numeric'
import { usePromotion } from './use-promotion'

/** The goods that a promotion sells at a lower price, and how many of each the customer has taken. */
export function useExchange(getBillId: () => string | undefined) {
  const { addToCart, reduceFromCart } = useHandleGoods()
  const cart = useCartStore()
  const delivery = useDeliveryStore()
  const { promotion, ...load } = usePromotion({
    path: '/api/exchangesale/exchange',
    getBillId,
    ask: getExchangeGoods,
    overText: '来晚了，下次再来~',
  })

  /** Their `cart_num` counts only the pieces at the lower price. */
  const offers = shallowRef<ExchangeOffer[]>([])
  function takeAnswer() {
    offers.value = (promotion.value?.list ?? []).map(offer => ({ ...offer, cart_num: toNumber(offer.cart_quantity) }))
  }
  watch(promotion, takeAnswer, { immediate: true })
  // `promotion` doesn't change if the new answer equals the last one, but what was counted since has to be corrected.
  watch(load.isFetching, isFetching => !isFetching && !load.isError.value && takeAnswer())

  const terms = computed(() => ({
    isExchangeable: isSet(promotion.value?.bill?.is_standard),
    exchangedNum: offers.value.filter(({ cart_num }) => cart_num).length,
    exchangeNum: toNumber(promotion.value?.bill?.exchange_sale_goods),
    deliveryType: delivery.deliveryType,
    elsewhere: '返回看看',
  }))

  function canAdd(goods: GoodsItem) {
    const obstacle = findExchangeObstacle({ ...goods, cart_quantity: goods.cart_num }, terms.value)
    queueToast(obstacle)
    return !obstacle
  }

  function count({ goods_id }: GoodsItem, change: number) {
    offers.value = offers.value.map(offer => offer.goods_id === goods_id ? { ...offer, cart_num: toNumber(offer.cart_num) + change } : offer)
    // Loaded instead of counted here: the goods may also be in the cart at its usual price, and counts only once.
    cart.fetchCartNum()
  }

  const add = (goods: GoodsItem, fields: CartFields = {}) =>
    addToCart(goods, { bill_id: getBillId(), type: CartType.EXCHANGE, ...fields }, () => count(goods, numberOr(1, fields.quantity)))
      .catch(error => console.error('加购失败', error))

  const reduce = (goods: GoodsItem) =>
    reduceFromCart(goods, { bill_id: getBillId() }, () => count(goods, -1))
      .catch(error => console.error('减购失败', error))

  return { ...load, promotion, offers, isExchangeable: computed(() => terms.value.isExchangeable), canAdd, add, reduce }
}
