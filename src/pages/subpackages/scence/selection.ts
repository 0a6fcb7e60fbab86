import type { SceneGoods } from '@/api/scenes'
import { uniqBy } from 'es-toolkit'
import { getCurrentPrice, getHasPromotion, getOriginalPrice } from '@/utils/batch-add'
import { isSet, toDecimal, toNumber } from '@/utils/numeric'

/** A goods that the customer has picked, and how many pieces of it. */
export interface SelectedGoods {
  id: string
  name?: string
  image?: string
  count: number
  /** Of all pieces. */
  totalPrice: string
}

/** May have decimals, as for goods that are weighed. */
export const stockOf = ({ goods_quantity }: SceneGoods) => toNumber(goods_quantity?.goods_quantity)

export const isInStock = (goods: SceneGoods) => !isSet(goods.goods_quantity?.is_lack) && stockOf(goods) > 0

export function getPrices({ promotion_label, retail_price: retailPrice, market_price: marketPrice, goods_quantity }: SceneGoods) {
  const promotion = promotion_label?.[0]
  const cartNumber = toNumber(goods_quantity?.cart_num)
  const hasPromotion = getHasPromotion({ promotion, cartNumber })
  return {
    current: getCurrentPrice({ promotion, retailPrice, cartNumber }),
    struck: getOriginalPrice({ hasPromotion, retailPrice, marketPrice }),
    /** How many more pieces the customer can get for the price `current`. 0 or less: any number. */
    allowance: hasPromotion ? toNumber(promotion?.limit_amount) - cartNumber : 0,
  }
}

/** Whether the customer pays the usual price for some of the pieces, because the offer is limited. */
export function exceedsOffer(goods: SceneGoods, count: number) {
  const { allowance } = getPrices(goods)
  return allowance > 0 && allowance < count
}

export function select(goods: SceneGoods, count: number): SelectedGoods {
  const { current, allowance } = getPrices(goods)
  const cheaper = exceedsOffer(goods, count) ? allowance : count
  const total = toDecimal(current).times(cheaper).plus(toDecimal(goods.retail_price).times(count - cheaper))
  return { id: goods.goods_id, name: goods.name, image: goods.pic_url, count, totalPrice: total.toFixed(2) }
}

/** Selects this number of pieces, or as many as are in stock. */
export const selectInStock = (goods: SceneGoods, count: number) => select(goods, isInStock(goods) ? Math.min(count, Math.floor(stockOf(goods))) : 0)

/** Selects the goods that the services recommend, as many pieces as are in stock. */
export function propose(goods: SceneGoods[]): SelectedGoods[] {
  const recommended = goods.filter(one => isSet(one.is_recommend))
  // A goods may be in several groups.
  return uniqBy(recommended, ({ goods_id }) => goods_id)
    .map(one => selectInStock(one, toNumber(one.recommend_count)))
    .filter(({ count }) => count > 0)
}

export function changeCount(selection: SelectedGoods[], goods: SceneGoods, count: number) {
  const changed = select(goods, count)
  const isThere = selection.some(({ id }) => id === changed.id)
  return (isThere ? selection.map(one => one.id === changed.id ? changed : one) : [...selection, changed]).filter(({ count }) => count > 0)
}

export const sumOf = (selection: SelectedGoods[]) => selection.reduce((sum, { totalPrice }) => sum.plus(totalPrice), toDecimal(0)).toFixed(2)
