import type { OrderSettlement } from '@/api/settlement'

const ORDER_INFO_KEY = 'orderInfo'

/** Hands the settlement to the page that confirms the order. Rejects when it cannot be kept: without it no order is right. */
export async function keepOrderInfo(settlement: OrderSettlement) {
  await uni.setStorage({ key: ORDER_INFO_KEY, data: settlement })
}

export const readOrderInfo = (): OrderSettlement | null => uni.getStorageSync(ORDER_INFO_KEY) || null

export const dropOrderInfo = () => uni.removeStorageSync(ORDER_INFO_KEY)
