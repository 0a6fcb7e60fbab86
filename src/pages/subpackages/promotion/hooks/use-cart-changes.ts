import { watch } from 'vue'
import { usePageShown } from '@/hooks/page/use-page-shown'
import { useCartStore } from '@/store/modules/cart'

/**
 * For what depends on the cart: when something was put into it or taken out, whoever asked for that, and when the
 * customer comes back to the page.
 */
export function useCartChanges(reload: () => unknown) {
  const cart = useCartStore()
  const isPageShown = usePageShown()
  watch([isPageShown, () => cart.changes], () => isPageShown.value && reload())
}
