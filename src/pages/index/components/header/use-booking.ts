import type { BusinessType } from './business-line'
import type { StorePeriod } from '@/api/home'
import type { useAppendGuard } from '@/hooks/order/use-append-guard'
import { ref } from 'vue'
import { AppendOrderChangeReason } from '@/constants/append-order'
import { ScheduleTimeType } from '@/constants/delivery'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { useDeliveryStore } from '@/store/modules/delivery'
import { reconcileScheduledTime } from '../schedule-time/reconcile-scheduled-time'

type AskFirst = ReturnType<typeof useAppendGuard>['askFirst']

/** Lets the customer book a time, or switch between instant delivery and a booked time. */
export function useBooking(getPeriods: () => StorePeriod[], askFirst: AskFirst) {
  const delivery = useDeliveryStore()
  const append = useAppendOrderStore()
  const timePopup = ref<{ open: (kind: ScheduleTimeType) => void }>()

  function askAboutTime(change: () => void) {
    askFirst(append.addOrderAdvanceTime ? AppendOrderChangeReason.CHANGE_DELIVERY_TIME : AppendOrderChangeReason.CHANGE_BUSINESS_TYPE, change)
  }

  const chooseTime = (kind: ScheduleTimeType) => askAboutTime(() => timePopup.value?.open(kind))

  function switchBusiness(type: BusinessType) {
    if (type === 'SCHEDULED_DELIVERY')
      askAboutTime(bookAgain)
    else
      askFirst(AppendOrderChangeReason.CHANGE_BUSINESS_TYPE, () => delivery.setDeliveryTime(null, ScheduleTimeType.DELIVERY))
  }

  /**
   * Books the last booked time again if the store still offers it. If not, or if a time is booked already, the customer
   * chooses another one.
   */
  function bookAgain() {
    if (!delivery.scheduledDeliveryTime && delivery.restoreScheduledDeliveryTime()[1]) {
      reconcileScheduledTime(getPeriods())
      if (delivery.scheduledDeliveryTime)
        return
    }
    timePopup.value?.open(ScheduleTimeType.DELIVERY)
  }

  return { timePopup, chooseTime, switchBusiness }
}
