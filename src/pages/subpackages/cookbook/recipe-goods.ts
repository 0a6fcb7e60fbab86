import type { Recipe } from '@/api/cookbook'
import type { GoodsItem } from '@/api/goods'

const isSold = ({ goods_id }: GoodsItem) => Boolean(goods_id)

/** The recipe's foods and condiments that the store sells. */
export function getGoodsOf({ foods_materials, foods_condiment }: Recipe) {
  return { foods: foods_materials.filter(isSold), condiments: foods_condiment.filter(isSold) }
}

/** Whether the store sells all foods or all condiments of the recipe. If there are none, that counts as all. */
export function canBeBought({ foods_materials, foods_condiment }: Recipe) {
  return [foods_materials, foods_condiment].some(list => list.every(isSold))
}

export const hasBoth = ({ foods_materials, foods_condiment }: Recipe) => Boolean(foods_materials.length && foods_condiment.length)
