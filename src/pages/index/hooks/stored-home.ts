import type { IndexData } from '@/api/home'
import { readHome } from '@/api/home'
import { settings } from '@/constants/settings'

const KEY = `${settings.storeUrl}/index_data`

/** Returns the home data of the last start, which the page shows until new data has arrived. */
export function readStoredHome(): IndexData | undefined {
  try {
    const text = uni.getStorageSync(KEY)
    return text ? readHome(JSON.parse(text)) : undefined
  }
  catch (error) {
    console.error('读取首页缓存失败:', error)
  }
}

/** Saves the home data for the next start, but no addresses, and no append, because that will be over by then. */
export async function storeHome({ address, last_order_address, add_order_id, ...home }: IndexData) {
  try {
    await uni.setStorage({ key: KEY, data: JSON.stringify(home) })
  }
  catch (error) {
    console.error('保存首页缓存失败:', error)
  }
}
