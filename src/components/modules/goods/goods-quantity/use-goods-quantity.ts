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

/** Whole pieces, between 1 and 99. */
const toPieces = (text: string) => Math.min(Math.max(Math.trunc(Number(text)) || 1, 1), MOST_PIECES)

/** How many pieces of a goods there are, what its buttons show, and what a tap on them asks of the page. */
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

  /** The words of the button that puts the first piece into the cart; without words a plain plus does. */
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

  /** What the count's field shows while it is edited. */
  const fieldText = ref('')
  watch(count, pieces => fieldText.value = String(pieces ?? 1), { immediate: true })

  async function enter(text: string) {
    fieldText.value = text
    // The field shows what was typed until its value changes once more.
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
