import type { GoodsDetail } from '@/api/goods-detail'
import type { PropertyValue } from '@/api/goods-specs'
import type { ChosenProperty } from '@/utils/batch-add'
import Decimal from 'decimal.js'
import { getStock, isSpecialBatch } from '@/utils/batch-add'
import { formatPrice } from '@/utils/format'
import { isSameId, isSet, toNumber } from '@/utils/numeric'
import { getSurcharge, getUnitPrice } from '../../goods/goods-spec-popup/spec-rules'

/** A goods, and how many pieces of it the page means to add. */
export interface GoodsToChoose extends GoodsDetail {
  userCount: number
}

/** What the customer wants: the goods itself or another batch of it, with a value for each of its properties. */
export interface ChosenGoods extends GoodsToChoose {
  properties: (ChosenProperty & { valueName: string })[]
}

export interface PropertyOption {
  id: number | string
  name: string
  description?: string
  /** The surcharge for this option; undefined if it is free. */
  price?: string
  formattedPrice: string
}

export const isSoldOut = ({ is_lack }: { is_lack?: number }) => isSet(is_lack)

export function chooseFirstValues(goods: GoodsToChoose): ChosenGoods {
  const properties = (goods.property_list ?? []).map(({ goods_property_id: id, valueList: [first] }) =>
    ({ id, valueId: first?.property_value_id ?? '', valueName: first?.value_name ?? '' }))
  return { ...goods, properties }
}

export const findProperty = ({ properties }: ChosenGoods, groupId: number | string) => properties.find(({ id }) => isSameId(id, groupId))

export function toPropertyOption(value: PropertyValue): PropertyOption {
  const surcharge = getSurcharge(value)
  const price = surcharge ? new Decimal(surcharge).toFixed(2) : undefined
  return {
    id: value.property_value_id,
    name: value.value_name,
    description: value.note,
    price,
    formattedPrice: price ? formatPrice(price) : '',
  }
}

/** The price of one piece, with the surcharges of the chosen options. Empty if the goods has no price. */
export function getTotalPrice(goods: ChosenGoods) {
  const { promotion_price, retail_price, property_list } = goods
  const price = isSet(promotion_price) ? promotion_price : retail_price
  if (price === undefined || price === null || price === '')
    return ''
  const values = (property_list ?? []).flatMap(({ goods_property_id, valueList }) =>
    valueList.find(({ property_value_id }) => isSameId(property_value_id, findProperty(goods, goods_property_id)?.valueId)) ?? [])
  return new Decimal(getUnitPrice({ ...goods, promotion_price: price }, values)).toDecimalPlaces(2, Decimal.ROUND_HALF_UP).toFixed()
}

const isShort = (goods: GoodsToChoose) => goods.userCount > getStock(goods) - toNumber(goods.cart_num)

/** Whether there are fewer pieces at the special price than the customer wants. */
export const isSpecialBatchShort = (goods: GoodsToChoose) => isSpecialBatch(goods) && isShort(goods)

/** The warning if the customer wants more of a batch than there is, or than the limit allows; otherwise empty. */
export function describeShortfall(goods: GoodsToChoose) {
  if (isSpecialBatch(goods))
    return isShort(goods) ? '该批次商品库存不足，超出数量按原价加购' : ''
  const limit = toNumber(goods.max_buy_number)
  if (limit > 0 && goods.userCount > limit - toNumber(goods.cart_num))
    return '超过限购数量，实际加购数量可能会减少'
  return isShort(goods) ? '库存不足，实际加购数量可能会减少' : ''
}
