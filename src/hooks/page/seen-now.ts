import { computed, onScopeDispose, shallowReactive, watchEffect } from 'vue'
import { usePageShown } from './use-page-shown'

/** Things of one kind that the customer sees now. What stays open on a page below the present one is not among them. */
export function createSeenNow() {
  const seen = shallowReactive(new Set<object>())

  /** For the component that shows one. */
  function follow(isShown: () => boolean) {
    const one = {}
    const isPageShown = usePageShown()
    watchEffect(() => seen[isPageShown.value && isShown() ? 'add' : 'delete'](one))
    onScopeDispose(() => seen.delete(one))
  }

  return { hasAny: computed(() => seen.size > 0), follow }
}
