import type { MaybeRefOrGetter } from 'vue'
import { computed } from 'vue'
import { getBalanceCards } from '@/api/stored-cards'
import { useAnswer } from '../page/use-answer'
import { useCurrentCity } from '../place/use-current-city'

/** The cards that hold the member's balance. */
export function useBalanceDetail(enabled: MaybeRefOrGetter<boolean> = true) {
  const city = useCurrentCity()
  const { answer, state, isError, reload, renew } = useAnswer({
    queryKey: () => ['/api/user/balanceDetail', { city: city.value }],
    ask: options => getBalanceCards(city.value, options),
    forMembers: true,
    enabled,
  })
  /** Whether no balance can be shown. Also true after a failed reload, because the old balance may be wrong by now. */
  const isFaulty = computed(() => state.value === 'off' || isError.value)
  return { answer, state, isFaulty, reload, renew }
}
