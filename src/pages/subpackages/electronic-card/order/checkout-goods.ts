import type { ElectronicCardCheckoutData } from '@/api/gift-cards'
import type { ElectronicCardOrderLine } from '@/api/order-records'
import type { Numeric } from '@/utils/numeric'
import { ElectronicCardGoodsType } from '@/constants/order'
import { toNumber } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'

export type CheckoutGoodsItem = ReturnType<typeof toCheckoutGoodsItem>

const toCount = (value: Numeric) => Math.max(0, Math.trunc(toNumber(value)))

/** Turns a line of an order into the values that its row shows. */
export function toCheckoutGoodsItem({ goods_id, name, pic_url, specs_name, retail_price, quantity, type }: ElectronicCardOrderLine) {
  return {
    goods_id,
    name,
    pic_url,
    specs_name: specs_name ?? '',
    retail_price: String(retail_price ?? ''),
    quantity: toCount(quantity),
    type,
    isGift: String(type) === ElectronicCardGoodsType.GIFT,
  }
}

export const toCheckoutGoodsItems = (lines?: ElectronicCardOrderLine[] | null) => listOf(lines).map(toCheckoutGoodsItem)

/** Like `toCheckoutGoodsItem`, for a line of the cart check, which has the number of free gifts in `free_stock`. */
function toCartItem(line: ElectronicCardOrderLine) {
  const item = toCheckoutGoodsItem(line)
  return item.isGift ? { ...item, quantity: toCount(line.free_stock) || item.quantity } : item
}

/** Lists all that the customer will get: the cards that they buy, and the free gifts if the order is large enough. */
export function listCheckoutGoods({ virtual_goods }: ElectronicCardCheckoutData): CheckoutGoodsItem[] {
  return listOf(virtual_goods).flatMap(({ goods_list, free_sale_list, bill }) => {
    const gifts = bill?.is_standard ? listOf(free_sale_list).filter(({ free_stock }) => toNumber(free_stock) > 0) : []
    return [...listOf(goods_list), ...gifts.map(gift => ({ ...gift, type: ElectronicCardGoodsType.GIFT }))].map(toCartItem)
  })
}
