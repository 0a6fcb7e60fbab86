import type { Order } from './orders'
import { newOrder, secondsOf } from './orders'

const HOUR = 3600

/** What a customer has ordered before the chain starts. */
export function seedOrders(now: Date): Order[] {
  const seconds = secondsOf(now)
  return [
    newOrder({ order_id: '20260001', storeId: '1001', created: seconds - 300, paid: seconds - 280, packedFrom: seconds + 4 * HOUR, advance_time: '18:00-19:00' }),
    newOrder({ order_id: '20260002', storeId: '1001', created: seconds - 60, amount: 4290 }),
  ]
}
