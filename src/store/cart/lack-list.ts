import type { ChangedGoods } from '@/api/cart-data'

const LACK_LIST_KEY = 'orderAgainLackList'

/** Stores what is sold out when an order is bought again. The cart page shows it until the customer confirms. */
export const keepLackList = (goods: ChangedGoods[]) => uni.setStorageSync(LACK_LIST_KEY, goods)

export async function readLackList(): Promise<ChangedGoods[]> {
  try {
    const { data } = await uni.getStorage({ key: LACK_LIST_KEY })
    return data || []
  }
  catch {
    return []
  }
}

export const forgetLackList = () => uni.removeStorageSync(LACK_LIST_KEY)
