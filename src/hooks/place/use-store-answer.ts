import type { Ref } from 'vue'
import type { AnswerSettings, LoadPhase } from '../page/use-answer'
import { computed, toValue } from 'vue'
import { useAnswer } from '../page/use-answer'
import { useNearestStore } from './use-nearest-store'
import { useStoreInfo } from './use-store-info'

interface StoreAnswerSettings<Answer> extends AnswerSettings<Answer> {
  /** The store to which the answer belongs; by default, the current one. */
  storeId?: Ref<string>
}

/** `useAnswer` for an answer that depends on a store. If there is no current store, finds one first. */
export function useStoreAnswer<Answer>({ enabled = true, storeId = useStoreInfo().storeId, ...settings }: StoreAnswerSettings<Answer>) {
  const { isStoreMissing, findStore } = useNearestStore()
  const { state, reload, ...rest } = useAnswer({ ...settings, enabled: () => Boolean(storeId.value) && toValue(enabled) })

  return {
    ...rest,
    state: computed((): LoadPhase => state.value === 'loading' && !storeId.value && isStoreMissing.value ? 'error' : state.value),
    reload,
    /** Tries again after a failure, which may also be that no store was found. */
    retry: () => storeId.value ? reload() : findStore(),
  }
}
