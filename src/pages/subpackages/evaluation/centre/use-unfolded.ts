import type { InjectionKey } from 'vue'
import { computed, inject, provide, reactive } from 'vue'

const UNFOLDED: InjectionKey<Set<string>> = Symbol('unfolded answers')

/** For a list that draws only the rows near the screen: answers stay unfolded while their row is not drawn. */
export const rememberUnfolded = () => provide(UNFOLDED, reactive(new Set()))

/** Whether the answers with this id are unfolded. Has to be set when the customer folds or unfolds them. */
export function useUnfolded(getId: () => string) {
  const unfolded = inject(UNFOLDED)
  return computed({
    get: () => Boolean(unfolded?.has(getId())),
    set: isOpen => void (isOpen ? unfolded?.add(getId()) : unfolded?.delete(getId())),
  })
}
