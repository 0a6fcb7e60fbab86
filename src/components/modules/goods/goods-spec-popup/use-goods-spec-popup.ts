import type { ChoiceSettings, SpecPopupGoods } from './use-spec-choice'
import type { CartFields } from '@/api/cart'
import type { GoodsSpecs } from '@/api/goods-specs'
import type { BusinessType } from '@/constants/goods'
import { computed, onUnmounted, ref } from 'vue'
import { queueToast } from '@/constants/common'
import { CartType } from '@/constants/goods'
import { useCartGoods } from '@/hooks/goods/use-cart-goods'
import { isChanging } from '@/hooks/goods/use-handle-goods'
import { isInStock } from './spec-rules'
import { useSpecChoice } from './use-spec-choice'

export interface SpecPopupSettings extends ChoiceSettings {
  goods?: SpecPopupGoods
  scene?: string
  /** The parent adds what was chosen. */
  customAdd?: boolean
}

/** The customer's new choice for a line of the cart, with the line that it replaces. */
export interface ChangeFields extends CartFields {
  source_cart_id?: string
  source_goods_id: string
  business_type?: BusinessType
}

export interface SpecPopupEmit {
  /** Without arguments, the sheet has already put the goods into the cart. Otherwise, the parent has to add it. */
  (event: 'add', goods?: GoodsSpecs, fields?: CartFields): void
  (event: 'modify', goods: GoodsSpecs, fields: ChangeFields): void
  (event: 'close'): void
}

/** How long the closed sheet keeps its content, because it first has to slide out, in ms. */
const CLOSING_TIME = 500

/** Runs the option sheet: opens it for a goods, then adds the goods to the cart or passes the choice to the parent. */
export function useGoodsSpecPopup(settings: SpecPopupSettings, emit: SpecPopupEmit) {
  const { start, clear, dropLoad, ...choice } = useSpecChoice(settings)
  const { opened, isModify, chosen, spec, values, quantity, isLoading } = choice
  const { handleAddToCart } = useCartGoods()

  const isShown = ref(false)
  const isAdding = computed(() => chosen.value !== undefined && isChanging(chosen.value.goods_id))
  const canConfirm = computed(() => isShown.value && chosen.value !== undefined && !isLoading.value && !isAdding.value)
  let closing: ReturnType<typeof setTimeout> | undefined

  function open() {
    const { goods } = settings
    if (!goods?.goods_id)
      return
    finishClosing()
    isShown.value = true
    start(goods)
  }

  function close() {
    if (!isShown.value)
      return
    isShown.value = false
    dropLoad()
    closing = setTimeout(finishClosing, CLOSING_TIME)
  }

  function finishClosing() {
    if (closing === undefined)
      return
    clearTimeout(closing)
    closing = undefined
    clear()
    emit('close')
  }

  onUnmounted(() => {
    clearTimeout(closing)
    dropLoad()
  })

  function confirm() {
    const [goods, line] = [chosen.value, opened.value]
    if (!goods || !line || !canConfirm.value)
      return
    const valueIds = values.value.map(({ property_value_id }) => property_value_id)
    const isSame = goods.goods_id === line.goods_id
      && line.property_list?.map(({ id }) => id).join() === valueIds.join()
    if (isModify.value && isSame)
      return close()
    if (!isInStock(goods)) {
      close()
      return queueToast('商品已售罄')
    }
    if (!isModify.value && quantity.value < 1)
      return queueToast('购买数量需大于0')
    if (valueIds.length !== goods.property_list.length)
      return queueToast('请选择商品属性')

    const fields: CartFields = {
      property_value_id_list: valueIds,
      quantity: quantity.value,
      ...(settings.scene && { scene: settings.scene }),
      ...(settings.storeId && { store_id: settings.storeId }),
    }
    if (!isModify.value && !settings.customAdd)
      return add(goods, fields)
    if (isModify.value)
      emit('modify', goods, { ...fields, ...describeChange(goods, line) })
    else
      emit('add', goods, fields)
    close()
  }

  function describeChange({ taste_fresh_bill_id }: GoodsSpecs, { cart_id, goods_id }: SpecPopupGoods) {
    const business_type = spec.value?.business_type
    return {
      source_cart_id: cart_id,
      source_goods_id: goods_id,
      ...(business_type && { business_type }),
      ...(taste_fresh_bill_id && { type: CartType.TASTE_FRESH, bill_id: taste_fresh_bill_id }),
    }
  }

  async function add(goods: GoodsSpecs, fields: CartFields) {
    const opening = opened.value
    if (await handleAddToCart(goods, fields).catch(error => console.error('选规格弹窗加购失败：', error)))
      emit('add')
    // Meanwhile the sheet may have been opened for another goods.
    if (opening === opened.value)
      close()
  }

  return { ...choice, isShown, isAdding, canConfirm, open, close, confirm }
}
