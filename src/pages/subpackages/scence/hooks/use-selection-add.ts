import type { SelectedGoods } from '../selection'
import type { GoodsDetail } from '@/api/goods-detail'
import type { BatchChoices, Tell } from '@/hooks/goods/use-batch-add-flow'
import type { BatchAddEntry } from '@/utils/batch-add'
import { useBatchAddFlow } from '@/hooks/goods/use-batch-add-flow'
import { useGoodsLazyQuery } from '@/hooks/goods/use-goods-lazy-query'
import { createBatchAddEntry, getNewGoodsInfo, getStock, isSpecialBatch } from '@/utils/batch-add'
import { cutText } from '@/utils/format'
import { toNumber } from '@/utils/numeric'

type ChosenGoods = BatchChoices[string]

function isAbout({ goods_id, temporary_goods }: GoodsDetail, id: string) {
  return goods_id === id || Boolean(temporary_goods?.some(batch => batch.goods_id === id))
}

/** Pieces of a batch that are not in the cart yet. */
const piecesLeft = (batch: GoodsDetail) => Math.max(getStock(batch) - toNumber(batch.cart_num), 0)

/** Adds the picked goods to the cart, as many pieces as the customer can get. */
export function useSelectionAdd() {
  const [fetchGoods] = useGoodsLazyQuery()
  let selection: SelectedGoods[] = []
  let finish = () => {}
  /** How many pieces are wanted, by the id in the answer, which may be that of a batch at a special price. */
  let wanted = new Map<string, number>()

  function createEntries(goods: GoodsDetail[], tell: Tell) {
    wanted = new Map()
    return selection.flatMap(({ id, name = '', count }) => {
      const detail = goods.find(one => isAbout(one, id))
      if (!detail) {
        tell(`${name}不存在`)
        return []
      }
      const { canAddQuantity, isOutOfStock, isOverLimit } = getNewGoodsInfo({ goods: detail })
      const pieces = Math.min(count, Math.max(canAddQuantity, 0))
      if (pieces < count && !isSpecialBatch(detail))
        tell(`${cutText(name, 6)}${isOutOfStock && !isOverLimit ? '库存不足，将按剩余库存数量加购' : '超出限购数量，将按限购数量加购'}`)
      // A batch at a special price may have too few pieces: the missing ones come from the goods at its usual price.
      wanted.set(detail.goods_id, isSpecialBatch(detail) ? count : pieces)
      return createBatchAddEntry(detail, pieces)
    })
  }

  function countOf({ goods_id }: GoodsDetail) {
    const count = wanted.get(goods_id)
    if (count === undefined)
      throw new Error('没有找到需要选规格的商品对应的选择数量')
    return count
  }

  async function toEntries(chosen: ChosenGoods) {
    const { goods_id, userCount, properties, temporary_goods } = chosen
    const missing = userCount - piecesLeft(chosen)
    const usual = isSpecialBatch(chosen) && missing > 0 ? temporary_goods?.find(batch => batch.goods_id !== goods_id) : undefined
    if (!usual)
      return { goods: chosen, entries: [take(chosen, userCount, chosen)] }
    const goods = await fetchGoods(usual.goods_id)
    const batch = { ...createBatchAddEntry(chosen, piecesLeft(chosen), properties), originalPrice: String(goods.retail_price ?? '') }
    return { goods, entries: [take(goods, missing, chosen), batch] }
  }

  function take(goods: GoodsDetail, count: number, { properties }: ChosenGoods) {
    const entry = createBatchAddEntry(goods, count, properties)
    return { ...entry, count: Math.min(count, Math.max(entry.canAddQuantity, 0)) }
  }

  async function applyChoices(entries: BatchAddEntry[], choices: BatchChoices, tell: Tell) {
    const taken = await Promise.all(entries.map(async entry => choices[entry.id] ? toEntries(choices[entry.id]) : { entries: [entry] }))
    for (const { goods } of taken.filter(one => 'goods' in one)) {
      const { isOutOfStock, isOverLimit } = getNewGoodsInfo({ goods })
      if (isOutOfStock)
        tell(`${cutText(goods.name ?? '', 14)}库存不足，无法加购`)
      else if (isOverLimit && !isSpecialBatch(goods))
        tell(`${goods.name}达到上限，无法加购`)
    }
    return taken.flatMap(one => one.entries)
  }

  const flow = useBatchAddFlow({
    createEntries,
    applyChoices,
    countOf,
    words: { unavailable: '没有可加购商品', soldOut: '已选商品库存不足', noneLeft: '没有需要加购的商品', added: '商品加购成功' },
    onDone: () => finish(),
  })

  async function start(picked: SelectedGoods[], onDone: () => void) {
    if (flow.isBusy())
      return
    selection = picked
    finish = onDone
    await flow.start(picked.map(({ id }) => id))
  }

  return { ...flow, start }
}
