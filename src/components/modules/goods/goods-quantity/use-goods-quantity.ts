import type { GoodsEmit } from '../goods-emit'
import type { GoodsItem } from '@/api/goods'
import type { GoodsAddCheck } from '@/hooks/goods/use-goods-add-check'
import { computed, nextTick, ref, watch } from 'vue'
import { MOST_PIECES, StockStatus } from '@/constants/goods'
import { useGoodsAddCheck } from '@/hooks/goods/use-goods-add-check'
import { useUserStore } from '@/store/modules/user'
import { isCartLine, needsSpecPopup } from '@/utils/goods'

export interface QuantitySettings {
  goods: GoodsItem
  size: 'normal' | 'small' | 'mini'
  quantity?: number
  showBadge?: boolean
  statusImg?: string
  decreaseDisabled?: boolean
  increaseDisabled?: boolean
  checkFn?: (goods: GoodsItem) => boolean
  checkResult?: GoodsAddCheck
  showArrivalNoticeBtn?: boolean
  isAppend?: boolean
}

export interface QuantityEmit extends GoodsEmit {
  (event: 'edit', goods: GoodsItem): void
}

/** Turns a typed text into a whole number of pieces, from 1 to 99. */
const toPieces = (text: string) => Math.min(Math.max(Math.trunc(Number(text)) || 1, 1), MOST_PIECES)

/** The count of a goods and the buttons that change it: what they show, and which event a tap on them sends. */
export function useGoodsQuantity(settings: QuantitySettings, emit: QuantityEmit) {
  const user = useUserStore()

  const count = ref<number>()
  watch(
    [() => settings.goods, () => settings.quantity ?? settings.goods.cart_num],
    ([, given]) => count.value = given,
    { immediate: true },
  )

  const check = settings.checkResult ?? useGoodsAddCheck(() => settings.goods, count)

  const isAddDisabled = computed(() => {
    const { increaseDisabled, goods } = settings
    return Boolean(increaseDisabled)
      || goods.is_lack === StockStatus.OUT_OF_STOCK
      || check.isTasteLimitReached.value
      || (!goods.temporary_goods_id && (check.isLimitReached.value || check.isAddLimitReached.value))
  })

  /** The text of the button that puts the first piece into the cart. Empty if a button without text is enough. */
  const firstAddText = computed(() => {
    if (settings.size !== 'normal' || (count.value ?? 1) >= 1)
      return ''
    if (settings.isAppend)
      return '追加'
    if (check.isShowFlashSale.value)
      return '立即抢'
    if (needsSpecPopup(settings.goods))
      return '选规格'
    return check.isPresaleCanSelectTime.value ? '选时间' : ''
  })

  const control = computed(() => {
    const isGone = settings.goods.is_lack === StockStatus.OUT_OF_STOCK || check.isFlashSoldOut.value
    if (settings.increaseDisabled || !(settings.statusImg || isGone)) {
      if (settings.showBadge)
        return 'badge'
      return firstAddText.value ? 'first-add' : 'stepper'
    }
    return settings.showArrivalNoticeBtn ? 'notice' : 'status'
  })

  function add() {
    const { goods, checkFn, increaseDisabled } = settings
    if (!user.isMember)
      return emit('login')
    if (checkFn?.(goods) === false || increaseDisabled)
      return

    const isLine = isCartLine(goods)
    if (!isLine && needsSpecPopup(goods))
      return emit('specOpen', goods)
    if (!checkFn && !check.checkBeforeAdd())
      return
    if (!isLine && goods.property_id_list?.length)
      return emit('specOpen', goods)
    if (!isLine && check.isPresaleCanSelectTime.value && (!count.value || check.isPresaleTimeInvalid.value))
      return emit('timeOpen', goods)
    emit('add', goods, check.getPreSaleTimeParams())
  }

  function reduce() {
    if (!settings.decreaseDisabled)
      emit('reduce', settings.goods)
  }

  /** The text in the field where the customer can type the count. */
  const fieldText = ref('')
  watch(count, pieces => fieldText.value = String(pieces ?? 1), { immediate: true })

  async function enter(text: string) {
    fieldText.value = text
    // The field is updated only when its value changes: it first gets the typed text, then the corrected one.
    await nextTick()
    fieldText.value = text && String(toPieces(text))
  }

  function leaveField() {
    const pieces = fieldText.value ? toPieces(fieldText.value) : count.value
    fieldText.value = String(pieces ?? 1)
    if (pieces === count.value)
      return
    count.value = pieces
    emit('edit', { ...settings.goods, cart_num: pieces })
  }

  return { count, check, isAddDisabled, firstAddText, control, add, reduce, fieldText, enter, leaveField }
}
