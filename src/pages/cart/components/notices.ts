import type { ChangedGoods } from '@/api/cart-data'

export interface CartChanges {
  prices: ChangedGoods[]
  quantities: ChangedGoods[]
  /** The cart is loaded again if the customer goes back to it instead of going on. */
  reloadsOnReturn?: boolean
  /** What the button "继续结算" does. */
  goOn: () => void
}

/** What the cart tells and asks before an order, as `SettleNotices.vue` shows it. */
export interface SettleNoticesHandle {
  showChanges: (changes: CartChanges) => void
  showOutOfRange: (goods: ChangedGoods[]) => void
  /** Asks whether to send these goods by parcel, although the store could deliver them sooner. */
  askNationwide: (goods: ChangedGoods[]) => void
  askSelfPickup: () => void
  /** Tells the customer that the order is heavy. Without `goOn`, they can only close the notice. */
  showWeight: (text: string, goOn?: () => void) => void
}
