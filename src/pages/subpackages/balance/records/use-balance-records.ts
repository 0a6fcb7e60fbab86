import type { BalanceFlowType } from '@/constants/cards'
import { computed } from 'vue'
import { getBalanceFlow, getNextFlowPage } from '@/api/stored-cards'
import { useLogin } from '@/hooks/member/use-login'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { useCurrentCity } from '@/hooks/place/use-current-city'

export interface RecordsWanted {
  /** The `bind_id` of a balance card. */
  id: string
  type: BalanceFlowType
  /** "yyyyMM" */
  month: string
}

/** Loads what was paid into and out of a balance card in one month. */
export function useBalanceRecords(wanted: RecordsWanted) {
  const { isMember } = useLogin()
  const city = useCurrentCity()
  const queryKey = computed(() => ['/api/card/balanceflow', { city: city.value, ...wanted }])
  const canAsk = computed(() => isMember.value && Boolean(wanted.id))

  const list = usePagedList({
    queryKey,
    fetchPage: (page, _, options) => getBalanceFlow({ city: city.value, bind_id: wanted.id, page, type: wanted.type, month: wanted.month }, options),
    getNextPage: getNextFlowPage,
    enabled: canAsk,
  })
  /** If a later page fails, the rows before it are hidden too: customers who add them up would get a wrong sum. */
  const state = computed(() => list.pageParams.value.isError ? 'error' : list.state.value)

  return { queryKey, canAsk, list: { ...list, state } }
}
