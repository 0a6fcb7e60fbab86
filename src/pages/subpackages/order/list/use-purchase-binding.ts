import { bindOrder } from '@/api/order'

interface Purchase { flow_no?: string, terminal_id?: string }

/** A purchase in a store whose receipt was scanned becomes one of the member's. Tells whether it did; what failed is tried again at the next login. */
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
