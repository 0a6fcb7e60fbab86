import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { cancelOrder } from '@/api'
import { OrderStatus } from '@/constants/order'
import { useTasteFreshStore } from './modules/taste-fresh'

const LOCK = 'canceling_'

/**
 * Gives up an order that was not paid in time; the services refuse when it is paid after all. Tells whether it is
 * cancelled; nothing while another page cancels it.
 */
export async function cancelUnpaidOrder(orderId: Numeric, orderType: Numeric, options: CallOptions = { showError: false }) {
  const lock = `${LOCK}${orderId}`
  if (uni.getStorageSync(lock))
    return
  uni.setStorageSync(lock, 'true')
  try {
    await cancelOrder({
      order_id: orderId,
      order_type: Number(orderType),
      cancel_reason_id: '',
      cancel_memo: '',
      status: OrderStatus.PENDING_PAYMENT,
    }, options)
  }
  catch (error) {
    console.warn('cancelUnpaidOrder', error)
    return false
  }
  finally {
    uni.removeStorageSync(lock)
  }
  useTasteFreshStore().refreshTasteFreshTimes()
  return true
}

/** An app that was killed while it cancelled an order would hold that order for ever. */
export function freeUnpaidOrders() {
  uni.getStorageInfoSync().keys.filter(key => key.startsWith(LOCK)).forEach(key => uni.removeStorageSync(key))
}
