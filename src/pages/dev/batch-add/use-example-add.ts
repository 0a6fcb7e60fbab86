import type { GoodsItem } from '@/api/goods'
import type { BatchAddEntry } from '@/utils/batch-add'
import { getRecommendGoods } from '@/api/goods'
import { useBatchAddFlow } from '@/hooks/goods/use-batch-add-flow'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { createBatchAddEntry } from '@/utils/batch-add'
import { BOUGHT_TOGETHER } from './examples'

const canBeAdded = ({ canAddQuantity }: BatchAddEntry) => canAddQuantity > 0

/** Puts one of each example into the cart, through all steps that a real page takes. */
export function useExampleAdd() {
  const { getShopFields } = useStoreInfo()
  const flow = useBatchAddFlow({
    createEntries: goods => goods.map(one => createBatchAddEntry(one, 1)).filter(canBeAdded),
    applyChoices: (entries, choices) => entries
      .map(entry => choices[entry.id] ? createBatchAddEntry(choices[entry.id], 1, choices[entry.id].properties) : entry)
      .filter(canBeAdded),
    words: { unavailable: '没有可以加购的商品', soldOut: '库存不足', noneLeft: '没有可加购的商品', added: '加购成功' },
  })

  async function start() {
    const goods = await getRecommendGoods({ ...getShopFields(), recommend_type: 'like', recommend_num: 300 })
    await flow.start(goods.filter(({ name }: GoodsItem) => BOUGHT_TOGETHER.includes(name ?? '')).map(({ goods_id }) => goods_id))
  }

  return { ...flow, start }
}
