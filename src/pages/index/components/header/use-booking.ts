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

/** Now or at a booked time: the customer's change of either. */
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

  /** Takes the last booked time if it is still to be had; who has one booked wants another. */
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
