import type { GoodsItem } from '@/api/goods'
import { useGoodsPopup } from './use-goods-popup'

/** Opens the page's popup in which the customer chooses the day and time for a pre-sale goods. */
export function usePreSaleTimePopup() {
  const { popup: deliveryPickupTimePopup, goods: currentPreSaleGoods, open } = useGoodsPopup()

  async function handleTimeOpen(goods?: GoodsItem | null) {
    if (goods)
      await open(goods)
  }

  return { deliveryPickupTimePopup, currentPreSaleGoods, handleTimeOpen }
}
