import type { BatchAddFailure } from '@/api/batch-add'
import type { GoodsDetail } from '@/api/goods-detail'
import type { BatchAddEntry, ChosenProperty } from '@/utils/batch-add'
import { ref } from 'vue'
import { queueToast } from '@/constants/common'
import { getShoppingContext } from '@/store/shopping-context'
import { toGoodsToAdd } from '@/utils/batch-add'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { useTracker } from '../page/use-tracker'
import { useBatchAddGoods } from './use-batch-add-goods'

/** What the customer has chosen, by the id of the goods that the choice was about. */
export type BatchChoices = Record<string, GoodsDetail & { userCount: number, properties: ChosenProperty[] }>

export type Tell = (text: string) => unknown

export interface BatchAddRules {
  /** Makes an entry for each goods that is to be added, and tells why when one is not. */
  createEntries: (goods: GoodsDetail[], tell: Tell) => BatchAddEntry[]
  /** Gives the entries as they are after the choices; those without pieces are dropped. */
  applyChoices: (entries: BatchAddEntry[], choices: BatchChoices, tell: Tell) => BatchAddEntry[] | Promise<BatchAddEntry[]>
  /** How many pieces are wanted of a goods with a choice. */
  countOf?: (goods: GoodsDetail) => number
  words: {
    /** None of the goods can be added. */
    unavailable: string
    /** None is left after the choices. */
    soldOut: string
    /** None is left after a look at what is in the cart already. */
    noneLeft: string
    added: string
  }
  /** All is in the cart, or the customer has read what is not. */
  onDone?: () => void
}

/**
 * Takes the customer through all steps that put many goods into the cart. The page holds the three popups and gives
 * each its step: `<SpecificationSelectionPopup ref="selection" @finish="takeChoices" />`,
 * `<BatchAddConfirmPopup ref="confirmation" @confirm="takeCounts" @cancel="leaveOut" />` and
 * `<AddCartErrorPop ref="errors" @close="showErrors" />`.
 */
export function useBatchAddFlow({ createEntries, applyChoices, countOf = () => 1, words, onDone }: BatchAddRules) {
  const { checkSpecification, checkCartNumber, calculateAddNumber, batchAddGoods, checkPopupQueue } = useBatchAddGoods()
  const { trackAddToCartCustom } = useTracker()
  const selection = ref<{ open: (goods: (GoodsDetail & { userCount: number })[]) => void }>()
  const confirmation = ref<{ open: (entries: BatchAddEntry[]) => void }>()
  const errors = ref<{ open: (title: string, goods: BatchAddFailure[]) => void }>()
  const runAlone = oneAtATime()
  let entries: BatchAddEntry[] = []
  let isSameShop = () => true
  /** Waits for the end of a step, whose loading sign would take the words away. */
  let toTell: string[] = []
  const tell = (text: string) => toTell.push(text)

  /** The request client has told the customer what went wrong. */
  const step = (task: () => Promise<unknown>) => runAlone('step', async () => {
    toTell = []
    await task()
    toTell.forEach(text => queueToast(text))
  }).catch(error => console.error('批量加购中断：', error))

  /** For the steps after a popup, which may have been open for long. */
  const goOn = (task: () => Promise<unknown>) =>
    isSameShop() ? step(task) : queueToast('门店已切换，请重新加购')

  const start = (goodsIds: string[]) => step(async () => {
    isSameShop = stillWanted(getShoppingContext)
    const [goods, toChoose] = await checkSpecification(goodsIds)
    entries = createEntries(goods, tell)
    if (toChoose.length)
      selection.value?.open(toChoose.map(one => ({ ...one, userCount: countOf(one) })))
    else if (entries.length)
      await lookIntoCart()
    else
      tell(words.unavailable)
  })

  const takeChoices = (choices: BatchChoices) => goOn(async () => {
    entries = await applyChoices(entries, choices, tell)
    await lookIntoCart()
  })

  async function lookIntoCart() {
    entries = entries.filter(({ count }) => count > 0)
    const inCart = checkCartNumber(entries)
    if (!entries.length)
      tell(words.soldOut)
    else if (inCart.length)
      confirmation.value?.open(inCart)
    else
      await add()
  }

  const takeCounts = (quantities: { id: string, quantity: number }[], removedIds: string[]) => goOn(() => {
    entries = calculateAddNumber(entries, quantities, removedIds)
    return add()
  })

  async function add() {
    if (!entries.length)
      return tell(words.noneLeft)
    if (!await batchAddGoods(entries.map(toGoodsToAdd)))
      return showErrors()
    tell(words.added)
    for (const { key_id, name, price, originalPrice } of entries)
      trackAddToCartCustom({ sku_id: key_id, sku_name: name, active_price: price, sku_price: originalPrice })
    onDone?.()
  }

  function showErrors() {
    const group = checkPopupQueue()
    if (group)
      errors.value?.open(...group)
    else
      onDone?.()
  }

  return {
    selection,
    confirmation,
    errors,
    /** A step is under way: what is started meanwhile is dropped. */
    isBusy: () => runAlone.isBusy('step'),
    start,
    takeChoices,
    takeCounts,
    /** The goods that are in the cart already are to stay as they are. */
    leaveOut: (ids: string[]) => takeCounts([], ids),
    showErrors,
  }
}
