import type { GoodsItem } from '@/api/goods'
import type { GoodsChoices } from '@/components/modules/batch-add-goods/specification-selection-popup/use-specification-selection'
import type { BatchAddEntry } from '@/utils/batch-add'
import { ref } from 'vue'
import { getRecommendGoods } from '@/api'
import { queueToast } from '@/constants/common'
import { useBatchAddGoods } from '@/hooks/use-batch-add-goods'
import { useStoreInfo } from '@/hooks/use-store-info'
import { createBatchAddEntry, toGoodsToAdd } from '@/utils/batch-add'
import { BOUGHT_TOGETHER } from './examples'

/** Puts one of each example into the cart, through all steps that a real page takes. */
export function useExampleAdd() {
  const { getShopFields } = useStoreInfo()
  const { checkSpecification, checkCartNumber, calculateAddNumber, batchAddGoods, checkPopupQueue } = useBatchAddGoods()
  const selection = ref<{ open: (goods: object[]) => void }>()
  const confirmation = ref<{ open: (entries: BatchAddEntry[]) => void }>()
  const errors = ref<{ open: (title: string, goods: object[]) => void }>()
  let entries: BatchAddEntry[] = []

  async function start() {
    const goods = await getRecommendGoods({ ...getShopFields(), recommend_type: 'like', recommend_num: 300 })
    const ids = goods.filter(({ name }: GoodsItem) => BOUGHT_TOGETHER.includes(name ?? '')).map(({ goods_id }) => goods_id)
    const [details, toChoose] = await checkSpecification(ids)
    entries = details.map(one => createBatchAddEntry(one, 1)).filter(({ canAddQuantity }) => canAddQuantity > 0)
    if (toChoose.length)
      selection.value?.open(toChoose.map(one => ({ ...one, userCount: 1 })))
    else
      await check()
  }

  function takeChoices(choices: GoodsChoices) {
    entries = entries
      .map(entry => choices[entry.id] ? createBatchAddEntry(choices[entry.id], 1, choices[entry.id].properties) : entry)
      .filter(({ canAddQuantity }) => canAddQuantity > 0)
    return check()
  }

  async function check() {
    const inCart = checkCartNumber(entries)
    if (inCart.length)
      confirmation.value?.open(inCart)
    else
      await add(entries)
  }

  const takeCounts = (quantities: { id: string, quantity: number }[], removedIds: string[]) =>
    add(calculateAddNumber(entries, quantities, removedIds))

  async function add(wanted: BatchAddEntry[]) {
    if (!wanted.length)
      return queueToast('没有可加购的商品')
    if (await batchAddGoods(wanted.map(toGoodsToAdd)))
      queueToast('加购成功')
    else
      showErrors()
  }

  function showErrors() {
    const group = checkPopupQueue()
    if (group)
      errors.value?.open(...group)
  }

  return { selection, confirmation, errors, start, takeChoices, takeCounts, showErrors }
}
