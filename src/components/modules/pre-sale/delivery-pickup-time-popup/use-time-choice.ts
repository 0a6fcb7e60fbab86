import type { DeliveryDay, GoodsItem } from '@/api/goods'
import { isEqual } from 'es-toolkit'
import { computed, ref, shallowRef, watch } from 'vue'
import { BookDeliveryType } from '@/constants/goods'
import { getDeliveryMessage } from '@/store/cart/delivery-message'

export interface TimeChoiceSettings {
  /** The goods to add. If it has delivery days of its own, they replace `range`. */
  goods?: GoodsItem | null
  range?: DeliveryDay[]
  /** The day and the period chosen so far. */
  date?: string
  time?: string
  title?: string
  /** Periods are shown but cannot be chosen. */
  disabled?: boolean
  bookDeliveryType?: BookDeliveryType
  /** Goods that can be delivered or collected will be collected, so that the title asks for a pickup time. */
  scheduledPickup?: boolean
  usePickerView?: boolean
}

function getValidDays(days?: DeliveryDay[] | null) {
  return Array.isArray(days) ? days.filter(({ date, period }) => date && Array.isArray(period)) : []
}

/** Holds the day and the period that the customer chooses. */
export function useTimeChoice(settings: TimeChoiceSettings) {
  /** Whether the customer chooses only a day, on a wheel: parcels have no periods. */
  const isWheel = computed(() =>
    Boolean(settings.usePickerView) || settings.goods?.book_config?.book_delivery_type === BookDeliveryType.EXPRESS_DELIVERY)

  const title = computed(() => settings.title
    || getDeliveryMessage(settings.bookDeliveryType ?? settings.goods?.book_config?.book_delivery_type, settings.scheduledPickup))

  const days = computed(() => {
    const ownDays = getValidDays(settings.goods?.book_config?.delivery_time_range)
    return ownDays.length ? ownDays : getValidDays(settings.range)
  })
  const dayIndex = ref(0)
  const day = computed(() => days.value[dayIndex.value])
  /** Contains the day too, because the chosen period doesn't count on another day. */
  const chosen = shallowRef({ date: '', period: '' })

  /** The period that is chosen on the day shown. */
  const period = computed(() => settings.disabled || chosen.value.date !== day.value?.date ? '' : chosen.value.period)
  const choosePeriod = (period: string) => chosen.value = { date: day.value?.date ?? '', period }

  /** Goes back to the `date` and `time` from the parent, as far as they are still offered. */
  function reset() {
    const { date, time = '' } = settings
    dayIndex.value = Math.max(days.value.findIndex(one => one.date === date), 0)
    const isOffered = !isWheel.value && (!date || date === day.value?.date) && day.value?.period.includes(time)
    choosePeriod(isOffered ? time : '')
  }

  // Compares the contents, because a parent may create an equal list of days each time it is drawn.
  watch(
    () => [settings.goods, settings.range, settings.date, settings.time],
    (now, before) => isEqual(now, before) || reset(),
    { immediate: true },
  )

  /** Shows a day, and returns whether another one was shown before. */
  function showDay(index: number) {
    if (index === dayIndex.value)
      return false
    dayIndex.value = index
    if (!settings.date)
      choosePeriod('')
    return true
  }

  return { title, isWheel, days, dayIndex, day, period, choosePeriod, reset, showDay }
}
