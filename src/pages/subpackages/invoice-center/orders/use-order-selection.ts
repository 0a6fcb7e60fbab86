import type { Ref } from 'vue'
import type { InvoiceOrder } from '@/api/invoice'
import { computed, ref } from 'vue'
import { isSameId } from '@/utils/numeric'
import { sumOf } from './sellers'

/** The ticked orders, in the order of the taps. One that has disappeared from the list doesn't count. */
export function useOrderSelection(orders: Ref<InvoiceOrder[]>) {
  const ids = ref<string[]>([])
  const selected = computed(() => {
    const listed = new Map(orders.value.map(order => [String(order.order_id), order]))
    return ids.value.flatMap(id => listed.get(id) ?? [])
  })
  const isEachTicked = () => selected.value.length > 0 && selected.value.length === orders.value.length

  /** Whether every order was ticked after the last tap. Orders that load later don't change that. */
  const wasEachTicked = ref(false)

  function select(next: string[]) {
    ids.value = next
    wasEachTicked.value = isEachTicked()
  }

  const isSelected = ({ order_id }: InvoiceOrder) => selected.value.some(order => isSameId(order.order_id, order_id))

  function toggle(order: InvoiceOrder) {
    const others = selected.value.filter(one => one !== order).map(({ order_id }) => String(order_id))
    select(isSelected(order) ? others : [...others, String(order.order_id)])
  }

  return {
    selected,
    totalAmount: computed(() => sumOf(selected.value)),
    isAllSelected: computed(() => wasEachTicked.value && selected.value.length > 0),
    isSelected,
    toggle,
    toggleAll: () => select(isEachTicked() ? [] : orders.value.map(({ order_id }) => String(order_id))),
    clear: () => select([]),
  }
}
