import type { TimeChoiceSettings } from './use-time-choice'
import { ref } from 'vue'
import { queueToast } from '@/constants/common'
import { useCartGoods } from '@/hooks/goods/use-cart-goods'
import { useStandstill } from '@/hooks/page/use-standstill'
import { useTimeChoice } from './use-time-choice'

export interface TimePopupSettings extends TimeChoiceSettings {
  /** Closes the sheet as soon as the customer has chosen another time, and reports that time at once. */
  closeOnSelect?: boolean
  /** The goods is sold from this store instead of the current one. */
  storeId?: number | string
}

export interface TimePopupEmit {
  (event: 'dateChange', dayIndex: number): void
  (event: 'confirm', date: string, period: string): void
  (event: 'add' | 'close'): void
}

/** A sheet to choose a delivery or pickup time. It adds its goods to the cart, or only reports the chosen time. */
export function useDeliveryPickupTime(settings: TimePopupSettings, emit: TimePopupEmit) {
  const { reset, showDay, choosePeriod, ...choice } = useTimeChoice(settings)
  const { title, isWheel, days, dayIndex, day, period } = choice
  const { isAwaited, standstill, hold, release, stop } = useStandstill()
  const { handleAddToCart } = useCartGoods()

  const isShown = ref(false)
  const openings = ref(0)
  const quantity = ref(1)

  function open() {
    if (!days.value.length)
      return queueToast('暂无可选时间')
    stop()
    quantity.value = 1
    if (settings.date)
      reset()
    openings.value++
    isShown.value = true
  }

  function close() {
    if (!isShown.value)
      return
    isShown.value = false
    emit('close')
  }

  function tapDay(index: number) {
    if (showDay(index))
      emit('dateChange', index)
  }

  function tapPeriod(tapped: string) {
    if (settings.disabled || !isShown.value)
      return
    const { date } = day.value
    if (!settings.closeOnSelect || (date === settings.date && tapped === settings.time))
      return void choosePeriod(tapped)
    close()
    emit('confirm', date, tapped)
  }

  function turnWheel(index: number) {
    dayIndex.value = index
    stop()
  }

  async function confirmDay() {
    await standstill()
    if (!isShown.value || !days.value.length)
      return
    if (settings.closeOnSelect)
      close()
    emit('confirm', day.value.date, '')
  }

  async function add() {
    const { goods } = settings
    await standstill()
    // While the wheel was turning, the sheet may have closed, or opened for another goods.
    if (!goods || goods !== settings.goods || !isShown.value)
      return
    if (!isWheel.value && !period.value)
      return queueToast(title.value)
    if (quantity.value < 1)
      return queueToast('购买数量需大于0')
    const fields = {
      delivery_date: day.value.date,
      delivery_period: period.value,
      quantity: quantity.value,
      ...(settings.storeId && { store_id: settings.storeId }),
    }
    close()
    if (await handleAddToCart(goods, fields).catch(error => console.error('选时间弹窗加购失败', error)))
      emit('add')
  }

  return { ...choice, isShown, openings, quantity, open, close, tapDay, tapPeriod, hold, release, turnWheel, isAwaited, confirmDay, add }
}
