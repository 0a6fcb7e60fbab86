import type { DeliveryDay, GoodsItem } from '@/api/goods'
import { isEqual } from 'es-toolkit'
import { computed, ref, shallowRef, watch } from 'vue'
import { BookDeliveryType } from '@/constants/goods'
import { getDeliveryMessage } from '@/store/cart/delivery-message'

export interface TimeChoiceSettings {
  /** The goods to add; its days win over `range`. */
  goods?: GoodsItem | null
  range?: DeliveryDay[]
  /** The choice so far. */
  date?: string
  time?: string
  title?: string
  /** Periods are shown but cannot be chosen. */
  disabled?: boolean
  bookDeliveryType?: BookDeliveryType
  /** What could also be delivered is collected. */
  scheduledPickup?: boolean
  usePickerView?: boolean
}

function getValidDays(days?: DeliveryDay[] | null) {
  return Array.isArray(days) ? days.filter(({ date, period }) => date && Array.isArray(period)) : []
}

/** Which day and which of its periods the shopper wants. */
export function useTimeChoice(settings: TimeChoiceSettings) {
  /** Parcels come on a day; they have no periods. */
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
  /** A period belongs to its day. */
  const chosen = shallowRef({ date: '', period: '' })

  /** The period that is chosen on the day shown. */
  const period = computed(() => settings.disabled || chosen.value.date !== day.value?.date ? '' : chosen.value.period)
  const choosePeriod = (period: string) => chosen.value = { date: day.value?.date ?? '', period }

  /** Back to the choice that the parent knows. */
  function reset() {
    const { date, time = '' } = settings
    dayIndex.value = Math.max(days.value.findIndex(one => one.date === date), 0)
    const isOffered = !isWheel.value && (!date || date === day.value?.date) && day.value?.period.includes(time)
    choosePeriod(isOffered ? time : '')
  }

  // A parent may build the same days anew each time it is drawn.
  watch(
    () => [settings.goods, settings.range, settings.date, settings.time],
    (now, before) => isEqual(now, before) || reset(),
    { immediate: true },
  )

  /** Tells whether it is another day than before. */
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
