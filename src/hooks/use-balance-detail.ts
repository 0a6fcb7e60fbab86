import type { MaybeRefOrGetter } from 'vue'
import { getBalanceCards } from '@/api'
import { useAnswer } from './use-answer'
import { useCurrentCity } from './use-current-city'

/** The cards that hold the member's balance. */
export function useBalanceDetail(enabled: MaybeRefOrGetter<boolean> = true) {
  const city = useCurrentCity()
  return useAnswer({
    queryKey: () => ['/api/user/balanceDetail', { city: city.value }],
    ask: options => getBalanceCards(city.value, options),
    forMembers: true,
    enabled,
  })
}
