import type { Recipe } from '@/api/cookbook'
import type { GoodsItem } from '@/api/goods'

const isSold = ({ goods_id }: GoodsItem) => Boolean(goods_id)

/** What the store sells of it. */
export function getGoodsOf({ foods_materials, foods_condiment }: Recipe) {
  return { foods: foods_materials.filter(isSold), condiments: foods_condiment.filter(isSold) }
}

/** All foods or all that seasons them can be had; of a recipe without any, that is all. */
export function canBeBought({ foods_materials, foods_condiment }: Recipe) {
  return [foods_materials, foods_condiment].some(list => list.every(isSold))
}

export const hasBoth = ({ foods_materials, foods_condiment }: Recipe) => Boolean(foods_materials.length && foods_condiment.length)
