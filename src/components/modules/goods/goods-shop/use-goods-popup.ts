import type { GoodsItem } from '@/api/goods'
import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import { nextTick, ref, shallowRef } from 'vue'
import { isChanging } from '@/hooks/goods/use-handle-goods'
import { whenThere } from '@/utils/when-there'

/** A popup of the page that is about one goods, which it reads from its props as it opens; until the first goods there need be none. */
export function useGoodsPopup() {
  const popup = ref<PopupHandle>()
  const goods = shallowRef<GoodsItem>()

  async function open(chosen: GoodsItem) {
    // How many pieces the cart holds is not known yet.
    if (isChanging(chosen.goods_id))
      return
    goods.value = chosen
    await nextTick()
    whenThere(popup, ({ open }) => open())
  }

  return { popup, goods, open }
}
