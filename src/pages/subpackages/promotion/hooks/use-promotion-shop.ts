import type { CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'
import { useGoodsShop } from '@/hooks/goods/use-goods-shop'

/** Sells goods whose promotion tells what the cart still needs: it is asked again with each change. */
export function usePromotionShop(reload: () => unknown) {
  const { add, reduce, ...shop } = useGoodsShop()

  async function changeBy(change: Promise<number | void>) {
    if (await change !== undefined)
      await reload()
  }

  return {
    ...shop,
    add: (goods: GoodsItem, fields?: CartFields) => changeBy(add(goods, fields)),
    reduce: (goods: GoodsItem) => changeBy(reduce(goods)),
  }
}
