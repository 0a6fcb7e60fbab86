import type { GoodsItem } from '@/api/goods'
import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import { nextTick, ref, shallowRef } from 'vue'
import { isChanging } from '@/hooks/goods/use-handle-goods'
import { whenThere } from '@/utils/when-there'

/**
 * Opens a page's popup about one goods. The page has to pass `goods` to the popup as a prop, and need not draw the
 * popup before `goods` is set.
 */
export function useGoodsPopup() {
  const popup = ref<PopupHandle>()
  const goods = shallowRef<GoodsItem>()

  async function open(chosen: GoodsItem) {
    // While the goods is being added or removed, it is not known how many pieces are in the cart.
    if (isChanging(chosen.goods_id))
      return
    goods.value = chosen
    await nextTick()
    whenThere(popup, ({ open }) => open())
  }

  return { popup, goods, open }
}
