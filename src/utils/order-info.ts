import type { OrderSettlement } from '@/api/settlement'

const ORDER_INFO_KEY = 'orderInfo'

/** Keeps the settlement for the confirm-order page. Rejects if that fails: the order would be wrong without it. */
export async function keepOrderInfo(settlement: OrderSettlement) {
  await uni.setStorage({ key: ORDER_INFO_KEY, data: settlement })
}

export const readOrderInfo = (): OrderSettlement | null => uni.getStorageSync(ORDER_INFO_KEY) || null

export const dropOrderInfo = () => uni.removeStorageSync(ORDER_INFO_KEY)
