import type { GoodsItem } from '@/api/goods'

/** Distributes the goods over the columns in turn. A goods gets a new key when its count changes. */
export function dealColumns<Goods extends GoodsItem>(data: Goods[], columnCount: number) {
  const columns = Array.from({ length: data.length ? columnCount : 2 }, () => [] as { goods: Goods, key: string }[])
  data.forEach((goods, position) => {
    const { cart_id, goods_id, cart_num, user_num } = goods
    // The same goods may be in a list twice.
    const identity = cart_id ?? `${goods_id}_${position}`
    columns[position % columnCount].push({ goods, key: `${identity}_${cart_num || user_num}` })
  })
  return columns
}
