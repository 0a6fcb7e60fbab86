import type { Ref } from 'vue'
import type { AnswerSettings, LoadPhase } from '../page/use-answer'
import { computed, toValue } from 'vue'
import { useAnswer } from '../page/use-answer'
import { useNearestStore } from './use-nearest-store'
import { useStoreInfo } from './use-store-info'

interface StoreAnswerSettings<Answer> extends AnswerSettings<Answer> {
  /** The store that is asked: the current one, if the page names no other. */
  storeId?: Ref<string>
}

/** `useAnswer` for a question to a store; the current one has to be found first if there is none. */
export function useStoreAnswer<Answer>({ enabled = true, storeId = useStoreInfo().storeId, ...settings }: StoreAnswerSettings<Answer>) {
  const { isStoreMissing, findStore } = useNearestStore()
  const { state, reload, ...rest } = useAnswer({ ...settings, enabled: () => Boolean(storeId.value) && toValue(enabled) })

  return {
    ...rest,
    state: computed((): LoadPhase => state.value === 'loading' && !storeId.value && isStoreMissing.value ? 'error' : state.value),
    reload,
    /** For who sees that it failed. */
    retry: () => storeId.value ? reload() : findStore(),
  }
}
