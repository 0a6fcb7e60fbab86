import type { Gift } from '@/api/gifts'
import { computed, ref, shallowRef } from 'vue'
import { chooseGifts, getGifts, GiftChoice } from '@/api/gifts'
import { queueToast } from '@/constants/common'
import { StockStatus } from '@/constants/goods'
import { useCartHandler } from '@/store/modules/cart-handler'
import { useDeliveryStore } from '@/store/modules/delivery'
import { useStoreStore } from '@/store/modules/store'
import { getShoppingContext } from '@/store/shopping-context'
import { newestWanted } from '@/utils/late-answers'
import { numberOr, toNumber } from '@/utils/numeric'
import { isRefusal, refusalOf } from '@/utils/request/failure'

/** The `errno` of a choice that is refused because the gifts have changed. */
const GIFTS_CHANGED = '230717'
const RELOAD_DELAY = 1500

/** Returns the text over the picture of a gift of which the customer can get only few or none. */
export function getGiftStatus({ limit_tips, cart_quantity, is_lack, bill_free_quantity }: Gift) {
  // If the customer can only look at the gifts, the services may not say how many there are.
  const count = numberOr(Infinity, cart_quantity)
  if (limit_tips)
    return count ? '' : '已达上限'
  if (is_lack === StockStatus.OUT_OF_STOCK)
    return '活动限量\n已抢光'
  return count < toNumber(bill_free_quantity) ? `活动限量\n仅剩${count}件` : ''
}

/** Whether the gift can't be taken now. One that is taken and has sold out since can still be put back. */
export function isClosed({ is_selected, is_lack }: Gift) {
  return is_selected === GiftChoice.CLOSED || (is_selected === GiftChoice.NO && is_lack === StockStatus.OUT_OF_STOCK)
}

/** If there are several gifts to choose: closes the others once enough are taken, and opens them if one is put back. */
function settle(gifts: Gift[], most: number) {
  const taken = gifts.filter(({ is_selected }) => is_selected === GiftChoice.YES).length
  if (most < 2 || taken > most)
    return gifts
  const [from, to] = taken === most ? [GiftChoice.NO, GiftChoice.CLOSED] : [GiftChoice.CLOSED, GiftChoice.NO]
  return gifts.map(gift => gift.is_selected === from ? { ...gift, is_selected: to } : gift)
}

/** The customer's choice of a promotion's gifts. */
export function useGifts() {
  const handler = useCartHandler()
  const gifts = shallowRef<Gift[]>([])
  const isLoading = ref(false)
  /** The gifts could not be loaded, and there are no earlier ones to show. */
  const hasFailed = ref(false)
  /** How many different gifts the customer has to choose. */
  const most = ref(1)
  const taken = computed(() => gifts.value.filter(({ is_selected }) => is_selected === GiftChoice.YES))
  const ask = newestWanted(getShoppingContext)
  let promotion = { bill_key: '', bill_id: '' }

  const describe = () =>
    ({ store_id: useStoreStore().storeId, delivery_type: useDeliveryStore().deliveryType, ...promotion })

  async function load(billKey: string, billId: string) {
    const isWanted = ask()
    if (promotion.bill_key !== billKey || promotion.bill_id !== billId)
      gifts.value = []
    promotion = { bill_key: billKey, bill_id: billId }
    isLoading.value = true
    hasFailed.value = false
    try {
      const { list, bill } = await getGifts(describe())
      if (!isWanted())
        return
      most.value = toNumber(bill?.free_sale_goods) || 1
      gifts.value = settle(list.map(gift => ({ ...gift, cart_num: gift.cart_quantity })), most.value)
    }
    catch (error) {
      console.error(error)
      hasFailed.value = isWanted() && !gifts.value.length
    }
    finally {
      isLoading.value = false
    }
  }

  function toggle(tapped: Gift) {
    if (isClosed(tapped) || (most.value === 1 && tapped.is_selected === GiftChoice.YES))
      return
    const choice = tapped.is_selected === GiftChoice.YES ? GiftChoice.NO : GiftChoice.YES
    const others = (gift: Gift) => most.value === 1 ? { ...gift, is_selected: GiftChoice.NO } : gift
    gifts.value = settle(gifts.value.map(gift => gift === tapped ? { ...gift, is_selected: choice } : others(gift)), most.value)
  }

  /** Sends the choice. Returns whether the sheet can close, which is true even if sending has failed. */
  async function confirm() {
    if (isLoading.value || hasFailed.value)
      return false
    const missing = most.value - taken.value.length
    if (missing > 0) {
      queueToast(`请再选择${missing}款赠品`)
      return false
    }
    isLoading.value = true
    try {
      await chooseGifts({ ...describe(), list: taken.value.map(gift => ({ ...gift, quantity: gift.cart_quantity })) })
      handler.refresh()
    }
    catch (failure) {
      console.error(failure)
      if (refusalOf(failure).errno === GIFTS_CHANGED)
        setTimeout(() => handler.refresh(), RELOAD_DELAY)
      // The cart may have taken the choice although no answer came.
      else if (!isRefusal(failure))
        handler.refresh()
    }
    finally {
      isLoading.value = false
    }
    return true
  }

  return { gifts, isLoading, hasFailed, load, reload: () => load(promotion.bill_key, promotion.bill_id), toggle, confirm }
}
