import type { ChosenGoods, GoodsToChoose, PropertyOption } from './selection-rules'
import type { GoodsBatch } from '@/api/goods-detail'
import { computed, ref, shallowRef } from 'vue'
import { queueToast } from '@/constants/common'
import { useGoodsLazyQuery } from '@/hooks/goods/use-goods-lazy-query'
import { stillWanted } from '@/utils/late-answers'
import { isSameId } from '@/utils/numeric'
import { chooseFirstValues, describeShortfall, isSoldOut, isSpecialBatchShort } from './selection-rules'

/** The customer's choices by the id of the goods given to `open`, even if another batch of it was chosen. */
export type GoodsChoices = Record<string, ChosenGoods>

/** Lets the customer choose options and a batch for several goods, one after the other. `finish` gets all choices. */
export function useSpecificationSelection(finish: (choices: GoodsChoices) => void) {
  const [fetchGoods] = useGoodsLazyQuery()
  const isOpen = ref(false)
  const ids = shallowRef<string[]>([])
  const choices = shallowRef<GoodsChoices>({})
  const position = ref(0)
  /** A batch is being fetched that will replace the current goods. Meanwhile, the customer can only close the sheet. */
  const isBusy = ref(false)
  let openings = 0

  const current = computed<ChosenGoods | undefined>(() => choices.value[ids.value[position.value]])
  const isLast = computed(() => position.value === ids.value.length - 1)
  const canAct = () => isOpen.value && !isBusy.value

  function open(goods: GoodsToChoose[]) {
    close()
    ids.value = goods.map(({ goods_id }) => goods_id)
    choices.value = Object.fromEntries(goods.map(one => [one.goods_id, chooseFirstValues(one)]))
    position.value = 0
    isOpen.value = goods.length > 0
  }

  /** Closes the sheet, but keeps what it shows, because it is still visible while it slides away. */
  function close() {
    openings++
    isOpen.value = false
    isBusy.value = false
  }

  const choose = (goods: ChosenGoods) => choices.value = { ...choices.value, [ids.value[position.value]]: goods }

  function selectProperty(groupId: number | string, { id: valueId, name: valueName }: PropertyOption) {
    const goods = current.value
    if (!goods || !canAct())
      return
    const properties = goods.properties.map(one => isSameId(one.id, groupId) ? { ...one, valueId, valueName } : one)
    choose({ ...goods, properties })
  }

  async function selectBatch(batch: GoodsBatch) {
    const goods = current.value
    if (!goods || isSoldOut(batch) || !canAct())
      return
    const isStillOpen = stillWanted(() => openings)
    isBusy.value = true
    const record = await fetchGoods(batch.goods_id).catch(() => undefined)
    if (!isStillOpen())
      return
    isBusy.value = false
    if (!record)
      return
    if (isSoldOut(record))
      return queueToast('库存不足')
    const chosen = { ...record, userCount: goods.userCount }
    queueToast(describeShortfall(chosen))
    choose(chooseFirstValues(chosen))
  }

  function goBack() {
    if (canAct() && position.value > 0)
      position.value--
  }

  function goOn() {
    if (!current.value || !canAct())
      return
    if (isLast.value) {
      close()
      return finish(choices.value)
    }
    if (isSpecialBatchShort(current.value))
      queueToast('该批次商品库存不足，已按原价加购')
    position.value++
  }

  return { isOpen, isBusy, current, position, count: computed(() => ids.value.length), isLast, open, close, selectProperty, selectBatch, goBack, goOn }
}
