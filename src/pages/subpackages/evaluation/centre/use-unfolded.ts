import type { InjectionKey } from 'vue'
import { computed, inject, provide, reactive } from 'vue'

const UNFOLDED: InjectionKey<Set<string>> = Symbol('unfolded answers')

/** For a list that draws only what is near the screen: answers that come back are as the customer left them. */
export const rememberUnfolded = () => provide(UNFOLDED, reactive(new Set()))

/** Whether the answers with this id show in full; to be set by a tap. */
export function useUnfolded(getId: () => string) {
  const unfolded = inject(UNFOLDED)
  return computed({
    get: () => Boolean(unfolded?.has(getId())),
    set: isOpen => void (isOpen ? unfolded?.add(getId()) : unfolded?.delete(getId())),
  })
}
