import { watch } from 'vue'
import { usePageShown } from '@/hooks/page/use-page-shown'
import { useCartStore } from '@/store/modules/cart'

/**
 * Calls `reload` each time the cart has changed, wherever that happened, and when the customer comes back to the page.
 * A hidden page waits until it is shown again.
 */
export function useCartChanges(reload: () => unknown) {
  const cart = useCartStore()
  const isPageShown = usePageShown()
  watch([isPageShown, () => cart.changes], () => isPageShown.value && reload())
}
