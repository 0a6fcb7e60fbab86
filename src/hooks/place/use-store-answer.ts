import type { AnswerSettings, LoadPhase } from '../page/use-answer'
import { computed, toValue } from 'vue'
import { useAnswer } from '../page/use-answer'
import { useNearestStore } from './use-nearest-store'
import { useStoreInfo } from './use-store-info'

/** `useAnswer` for a question to the current store, which has to be found first if there is none. */
export function useStoreAnswer<Answer>({ enabled = true, ...settings }: AnswerSettings<Answer>) {
  const { storeId } = useStoreInfo()
  const { isStoreMissing, findStore } = useNearestStore()
  const { state, reload, ...rest } = useAnswer({ ...settings, enabled: () => Boolean(storeId.value) && toValue(enabled) })

  return {
    ...rest,
    state: computed((): LoadPhase => state.value === 'loading' && isStoreMissing.value ? 'error' : state.value),
    reload,
    /** For who sees that it failed. */
    retry: () => storeId.value ? reload() : findStore(),
  }
}
