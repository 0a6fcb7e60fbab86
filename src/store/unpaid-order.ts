import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { cancelCardOrder } from '@/api/gift-cards'
import { cancelOrder } from '@/api/order'
import { OrderStatus } from '@/constants/order'
import { useTasteFreshStore } from './modules/taste-fresh'

const GOODS_LOCK = 'canceling_'
const CARD_LOCK = 'ec_card_canceling_'

/** Cancels an order and returns whether that worked. Returns nothing if another page is already cancelling it. */
async function cancelAlone(lock: string, cancel: () => Promise<unknown>, logFailure: (error: unknown) => void) {
  if (uni.getStorageSync(lock))
    return
  uni.setStorageSync(lock, 'true')
  try {
    await cancel()
    return true
  }
  catch (error) {
    logFailure(error)
    return false
  }
  finally {
    uni.removeStorageSync(lock)
  }
}

/** Cancels an order that was not paid in time. The services refuse if it was paid after all. */
export async function cancelUnpaidOrder(orderId: Numeric, orderType: Numeric, options: CallOptions = { showError: false }) {
  const isCanceled = await cancelAlone(`${GOODS_LOCK}${orderId}`, () => cancelOrder({
    order_id: orderId,
    order_type: Number(orderType),
    cancel_reason_id: '',
    cancel_memo: '',
    status: OrderStatus.PENDING_PAYMENT,
  }, options), error => console.warn('cancelUnpaidOrder', error))
  if (isCanceled)
    useTasteFreshStore().refreshTasteFreshTimes()
  return isCanceled
}

/** The same for an order of gift cards. */
export function cancelUnpaidCardOrder(orderId: Numeric, options: CallOptions = { showError: false }) {
  return cancelAlone(`${CARD_LOCK}${orderId}`, () => cancelCardOrder({ order_id: orderId }, options), error => console.error('电子卡订单超时取消失败:', error))
}

/** Removes the locks of an app that was killed while cancelling: these orders could never be cancelled otherwise. */
export function freeUnpaidOrders() {
  uni.getStorageInfoSync().keys.filter(key => key.startsWith(GOODS_LOCK) || key.startsWith(CARD_LOCK)).forEach(key => uni.removeStorageSync(key))
}
