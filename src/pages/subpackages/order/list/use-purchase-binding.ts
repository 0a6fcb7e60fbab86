import { bindOrder } from '@/api/order'

interface Purchase { flow_no?: string, terminal_id?: string }

/**
 * Returns a function that adds a purchase in a store to the member's orders, after its receipt was scanned. It returns
 * whether it has done so. After a failure, the page calls it again at the next login.
 */
export function usePurchaseBinding(getPurchase: () => Purchase) {
  let isBound = false

  async function bindPurchase() {
    const { flow_no, terminal_id } = getPurchase()
    if (isBound || !flow_no || !terminal_id)
      return false
    try {
      await bindOrder({ flow_no, terminal_id })
      isBound = true
    }
    catch (error) {
      console.error(error)
    }
    return isBound
  }

  return bindPurchase
}
