import type { Ref } from 'vue'
import type { LoadPhase } from '@/hooks/page/use-answer'
import { computed, ref, watch } from 'vue'
import { getTastingDates, getTastingGoods } from '@/api/store-visit'
import { StoreTastingTab } from '@/constants/store'
import { useAnswer } from '@/hooks/page/use-answer'

/** The days on which goods can be tasted in a store, and the goods of one of them. */
export function useTastings(storeId: Ref<string>) {
  const tab = ref(StoreTastingTab.CURRENT)
  const dayId = ref('')

  const { answer: days, state: daysState, reload: reloadDays } = useAnswer({
    queryKey: ['/api/storetaste/getdates', { storeId, currentTab: tab }],
    ask: call => getTastingDates({ store_id: storeId.value, type: tab.value }, call),
    enabled: () => Boolean(storeId.value),
  })
  // If the new tab has no days, the goods of the last chosen day stay.
  watch(days, (found) => {
    if (found?.length)
      dayId.value = found[0].try_activity_id
  }, { immediate: true, flush: 'sync' })

  const { answer: goods, state: goodsState, reload: reloadGoods } = useAnswer({
    queryKey: ['/api/storeTaste/daily', { storeId, currentId: dayId }],
    ask: call => getTastingGoods({ store_id: storeId.value, try_activity_id: dayId.value }, call),
    enabled: () => Boolean(storeId.value && dayId.value),
  })

  /** `error` if a tab's days can't be loaded, because `goods` would still be those of the other tab. */
  const state = computed((): LoadPhase => daysState.value === 'error' || !dayId.value ? daysState.value : goodsState.value)

  return { tab, days, dayId, goods, state, reload: () => Promise.all([reloadDays(), reloadGoods()]) }
}
