import type { ChangedGoods } from '@/api/cart-data'

export interface CartChanges {
  prices: ChangedGoods[]
  quantities: ChangedGoods[]
  /** The cart loads anew when the customer goes back to it. */
  reloadsOnReturn?: boolean
  /** What "继续结算" does. */
  goOn: () => void
}

/** What the cart tells and asks before an order, as `SettleNotices.vue` shows it. */
export interface SettleNoticesHandle {
  showChanges: (changes: CartChanges) => void
  showOutOfRange: (goods: ChangedGoods[]) => void
  /** The store could bring these sooner than the parcel. */
  askNationwide: (goods: ChangedGoods[]) => void
  askSelfPickup: () => void
  /** Without a way on the notice only closes. */
  showWeight: (text: string, goOn?: () => void) => void
}
