import { shallowRef, watch } from 'vue'

/** Holds a list while the customer changes it in a sheet. `startAnew` drops what they did not confirm the last time. */
export function useDraft<Item>(source: () => Item[]) {
  const draft = shallowRef(source())
  const startAnew = () => void (draft.value = source())
  watch(source, startAnew)
  return { draft, startAnew }
}
