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

/** The customer's choices, by the id of the goods that needed one. The chosen batch may have another id. */
export type BatchChoices = Record<string, GoodsDetail & { userCount: number, properties: ChosenProperty[] }>

export type Tell = (text: string) => unknown

export interface BatchAddRules {
  /** Returns an entry for each goods to add. If one can't be added, `tell` gets the reason for the customer. */
  createEntries: (goods: GoodsDetail[], tell: Tell) => BatchAddEntry[]
  /** Returns the entries with the customer's choices. Those with a `count` of 0 are then dropped. */
  applyChoices: (entries: BatchAddEntry[], choices: BatchChoices, tell: Tell) => BatchAddEntry[] | Promise<BatchAddEntry[]>
  /** Returns how many pieces the customer wants of a goods that needs a choice; 1 by default. */
  countOf?: (goods: GoodsDetail) => number
  words: {
    /** None of the goods can be added. */
    unavailable: string
    /** After the choices, no pieces are left to add. */
    soldOut: string
    /** Nothing is left to add after the customer has left out what is already in the cart. */
    noneLeft: string
    added: string
  }
  /** Called when all goods are in the cart, or when the customer has read which ones are not. */
  onDone?: () => void
}

/**
 * Leads the customer through all steps of adding many goods to the cart at once. The page has to contain three popups:
 * `<SpecificationSelectionPopup ref="selection" @finish="takeChoices" />`,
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
  /** Toasts of the current step, shown after it: hiding its loading indicator would hide them too. */
  let toTell: string[] = []
  const tell = (text: string) => toTell.push(text)

  /** Runs a step, unless another one is running. A failure is only logged: the request client has told the customer. */
  const step = (task: () => Promise<unknown>) => runAlone('step', async () => {
    toTell = []
    await task()
    toTell.forEach(text => queueToast(text))
  }).catch(error => console.error('批量加购中断：', error))

  /** Runs a step after a popup. It may have been open for long, so the customer may shop in another store by now. */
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
    /** Whether a step is running. Any other step is ignored meanwhile. */
    isBusy: () => runAlone.isBusy('step'),
    start,
    takeChoices,
    takeCounts,
    /** Adds only the other goods. The given ones are already in the cart, and stay as they are. */
    leaveOut: (ids: string[]) => takeCounts([], ids),
    showErrors,
  }
}
