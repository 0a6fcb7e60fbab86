/** A bag for an order's goods. The customer pays for it either with money (`cents`) or with `points`. */
interface Bag {
  id: number
  title: string
  cents: number
  points: number
  label: string
}

export const BAGS: Bag[] = [
  { id: 1, title: '不需要购物袋', cents: 0, points: 0, label: '' },
  { id: 2, title: '环保购物袋', cents: 50, points: 50, label: '可降解' },
]
