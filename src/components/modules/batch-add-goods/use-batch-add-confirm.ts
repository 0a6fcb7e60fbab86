import type { BatchAddEntry } from '@/utils/batch-add'
import { shallowRef } from 'vue'

export interface BatchAddConfirmEmit {
  (event: 'confirm', quantities: { id: string, quantity: number }[], removedIds: string[]): void
  /** The customer doesn't want to add any of these goods. */
  (event: 'cancel', ids: string[]): void
}

/** Lets the customer decide how many more pieces to add of goods that are already in the cart. */
export function useBatchAddConfirm(emit: BatchAddConfirmEmit) {
  const entries = shallowRef<BatchAddEntry[]>([])
  let removedIds: string[] = []

  function start(goods: BatchAddEntry[]) {
    entries.value = goods
    removedIds = []
  }

  /** Sets how many pieces to add; 0 removes the goods. Ignores a second tap before the goods has disappeared. */
  function setCount(id: string, count: number) {
    if (!entries.value.some(entry => entry.id === id))
      return
    if (count > 0) {
      entries.value = entries.value.map(entry => entry.id === id ? { ...entry, count } : entry)
      return
    }
    entries.value = entries.value.filter(entry => entry.id !== id)
    removedIds.push(id)
    if (!entries.value.length)
      cancel()
  }

  const confirm = () => emit('confirm', entries.value.map(({ id, count }) => ({ id, quantity: count })), removedIds)
  function cancel() {
    emit('cancel', [...entries.value.map(({ id }) => id), ...removedIds])
  }

  return { entries, start, setCount, confirm, cancel }
}
