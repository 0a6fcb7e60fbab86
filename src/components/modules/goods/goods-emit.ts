import type { CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'

/** What the customer wants to do with a goods: cards and lists hand it on to their page, which knows how. */
export interface GoodsEmit {
  (event: 'add', goods: GoodsItem, fields: CartFields): void
  (event: 'reduce' | 'specOpen' | 'timeOpen', goods: GoodsItem): void
  (event: 'login'): void
}
