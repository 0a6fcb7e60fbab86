import type { Calls } from '../core'

export const cartCalls: Calls = {
  'api/cart/goodsnum': ({ store_id }: { store_id: string }, { member }) => {
    const lines = member?.cart.filter(line => line.store_id === String(store_id)) ?? []
    return { cart: { num: lines.reduce((total, { num }) => total + num, 0) } }
  },
}
