import { shallowRef, watch } from 'vue'

/** A list that the customer changes in a sheet: it counts only once confirmed, and each opening starts anew. */
export function useDraft<Item>(source: () => Item[]) {
  const draft = shallowRef(source())
  const startAnew = () => void (draft.value = source())
  watch(source, startAnew)
  return { draft, startAnew }
}
