import { ref } from 'vue'
import { usePopupQueue } from './use-popup-queue'

export enum IndexBottomTipType {
  HALF_DAY = 'half-day',
  TASTE_FRESH = 'taste-fresh',
}

/** Shows the tips at the bottom of the home page one at a time. Each tip reports itself whether it is wanted. */
export function useBottomTips() {
  const isHalfDayWanted = ref(false)
  const isTasteFreshWanted = ref(false)
  const { activePopupType: activeBottomTip } = usePopupQueue<IndexBottomTipType>(() => [
    { type: IndexBottomTipType.HALF_DAY, enabled: isHalfDayWanted.value, priority: 90 },
    { type: IndexBottomTipType.TASTE_FRESH, enabled: isTasteFreshWanted.value, priority: 10 },
  ])
  return { activeBottomTip, isHalfDayWanted, isTasteFreshWanted }
}
