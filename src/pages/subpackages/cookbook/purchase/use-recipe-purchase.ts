import type { GoodsItem } from '@/api/goods'
import type { GoodsDetail } from '@/api/goods-detail'
import type { BatchAddEntry } from '@/utils/batch-add'
import { useBatchAddFlow } from '@/hooks/goods/use-batch-add-flow'
import { createBatchAddEntry, getNewGoodsInfo } from '@/utils/batch-add'
import { cutText } from '@/utils/format'
import { isSet } from '@/utils/numeric'

const canBeAdded = ({ canAddQuantity }: BatchAddEntry) => canAddQuantity > 0

function explain(goods: GoodsDetail) {
  const { isOutOfStock, isOverLimit } = getNewGoodsInfo({ goods })
  // A long name is cut, because a toast in WeChat has only two lines, and the reason has to fit in.
  return `${cutText(goods.name ?? '', 10)}${isOutOfStock && !isOverLimit ? '库存不足，无法加购' : '超出限购数量，无法加购'}`
}

/** Puts one piece of each food into the cart, but no condiments, because most people have those at home. */
export function useRecipePurchase(getFoods: () => GoodsItem[]) {
  const flow = useBatchAddFlow({
    createEntries: (goods, tell) => goods.flatMap((one) => {
      const entry = createBatchAddEntry(one, 1)
      if (canBeAdded(entry))
        return entry
      tell(explain(one))
      return []
    }),
    applyChoices: (entries, choices) => entries
      .map(entry => choices[entry.id] ? createBatchAddEntry(choices[entry.id], 1, choices[entry.id].properties) : entry)
      .filter(canBeAdded),
    words: {
      unavailable: '没有可加购的商品',
      soldOut: '库存不足',
      noneLeft: '没有可加购的商品',
      added: '食材加购成功，调味建议按需选哦~',
    },
  })

  return {
    ...flow,
    start: () => flow.start(getFoods().filter(({ goods_id, is_lack }) => goods_id && !isSet(is_lack)).map(({ goods_id }) => goods_id)),
  }
}
