import type { BatchAddEntry } from '@/utils/batch-add'
import { shallowRef } from 'vue'

export interface BatchAddConfirmEmit {
  (event: 'confirm', quantities: { id: string, quantity: number }[], removedIds: string[]): void
  /** None of these goods is to be added. */
  (event: 'cancel', ids: string[]): void
}

/** How many more pieces the customer wants of goods that are in the cart already. */
export function useBatchAddConfirm(emit: BatchAddConfirmEmit) {
  const entries = shallowRef<BatchAddEntry[]>([])
  let removedIds: string[] = []

  function start(goods: BatchAddEntry[]) {
    entries.value = goods
    removedIds = []
  }

  /** Without pieces the goods leaves the list. A second tap may come before it has gone from the screen. */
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
