import type { TastingGoods } from '@/api/store-visit'
import { partition } from 'es-toolkit'
import { StockStatus } from '@/constants/goods'

const FEW = 2

/** Goods in stock come first. Among few goods, all that are in stock get large cards; among more, only the first. */
export function arrangeGoods(goods: TastingGoods[]) {
  const [missing, there] = partition(goods, ({ is_lack }) => is_lack === StockStatus.OUT_OF_STOCK)
  const large = goods.length > FEW ? there.slice(0, 1) : there
  return { large, small: [...there.slice(large.length), ...missing] }
}
