import type { ChangedGoods } from '@/api/cart-data'

const LACK_LIST_KEY = 'orderAgainLackList'

/** What the store lacks of an order that was bought again; the cart tells it until the customer has read it. */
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
