import type { GoodsItem } from '@/api/goods'

/** Deals the goods out like cards. A goods gets another key when its count changes. */
export function dealColumns<Goods extends GoodsItem>(data: Goods[], columnCount: number) {
  const columns = Array.from({ length: data.length ? columnCount : 2 }, () => [] as { goods: Goods, key: string }[])
  data.forEach((goods, position) => {
    const { cart_id, goods_id, cart_num, user_num } = goods
    // The same goods may stand in a list twice.
    const identity = cart_id ?? `${goods_id}_${position}`
    columns[position % columnCount].push({ goods, key: `${identity}_${cart_num || user_num}` })
  })
  return columns
}
