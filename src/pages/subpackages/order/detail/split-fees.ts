import type { FeeLine, OrderDetail } from '@/api/order-records'
import { OrderType } from '@/constants/order'
import { isSet, numberOr, toNumber } from '@/utils/numeric'

const amountOf = ({ amount }: FeeLine) => numberOr(Number.NaN, amount)

/** Returns a copy of the order whose fees are sorted into charges, discounts and what cost nothing. */
export function splitFees(order: OrderDetail, orderType: number): OrderDetail {
  const { deliver_fee, delivery_plan_id, tip_free } = order.deliver_info_detail ?? {}
  const delivery: FeeLine = {
    name: 'deliver_fee',
    tip: '配送费',
    amount: deliver_fee || 0,
    delivery_plan_id: isSet(delivery_plan_id) ? String(delivery_plan_id) : '',
    tip_free,
  }
  // If the services name no delivery fee, the delivery does not count as free.
  const isDeliveryFree = deliver_fee != null && deliver_fee !== '' && toNumber(deliver_fee) <= 0
  const charges = order.fee ?? []
  const discounts = order.discount_fee ?? []
  const isPaidByPoints = ({ num }: FeeLine) => orderType === OrderType.LEGACY_MINI_PROGRAM_PRE_SALE && toNumber(num) > 0
  return {
    ...order,
    fee: [...isDeliveryFree ? [] : [delivery], ...charges.filter(line => amountOf(line) > 0 || line.name === 'total_goods_amount')],
    discount_fee: discounts.filter(line => amountOf(line) > 0 || isPaidByPoints(line)),
    free_fee: [
      ...isDeliveryFree ? [delivery] : [],
      ...charges.filter(line => amountOf(line) <= 0 && line.name !== 'total_goods_amount'),
      ...discounts.filter(line => amountOf(line) <= 0),
    ],
  }
}
