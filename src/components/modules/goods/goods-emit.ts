import type { CartFields } from '@/api/cart'
import type { GoodsItem } from '@/api/goods'

/** What the customer wants to do with a goods. Cards and lists pass these events on, and their page handles them. */
export interface GoodsEmit {
  (event: 'add', goods: GoodsItem, fields: CartFields): void
  (event: 'reduce' | 'specOpen' | 'timeOpen', goods: GoodsItem): void
  (event: 'login'): void
}
