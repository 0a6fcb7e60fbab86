import type { GoodsItem } from '@/api/goods'
import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import { nextTick, ref, shallowRef } from 'vue'

/** A popup of the page that is about one goods, which it reads from its props as it opens. */
export function useGoodsPopup() {
  const popup = ref<PopupHandle>()
  const goods = shallowRef<GoodsItem>()

  async function open(chosen: GoodsItem) {
    goods.value = chosen
    await nextTick()
    popup.value?.open()
  }

  return { popup, goods, open }
}
