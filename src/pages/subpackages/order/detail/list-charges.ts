import type { FeeLine, OrderDetail } from '@/api/order-records'
import { OrderKind } from '@/constants/order'
import { isFeeExplained } from '@/utils/fee-parts'
import { formatPrice } from '@/utils/format'
import { isSet, toNumber } from '@/utils/numeric'

export interface ChargeRow {
  name: string
  label: string
  value: string
  /** Why it costs nothing. */
  tag?: string
  /** The customer can see what the fee is made up of. */
  hasParts?: boolean
}

interface Charges {
  charges: ChargeRow[]
  discounts: ChargeRow[]
  /** What cost nothing. Hidden until the customer unfolds it. */
  free: ChargeRow[]
}

/** Orders that don't list what cost nothing, because their parts have fees of their own. */
const HIDES_FREE = [OrderKind.PRE_SALE_GOODS, OrderKind.NATIONWIDE_DELIVERY]

const toRow = ({ name, tip, amount }: FeeLine): ChargeRow => ({ name, label: tip, value: `¥${formatPrice(amount)}` })

function toDiscount({ name, tip, amount, num }: FeeLine): ChargeRow {
  const money = `-¥${formatPrice(amount)}`
  const value = name === 'discount_score_amount' ? `${toNumber(num)}积分${toNumber(amount) > 0 ? ` ${money}` : ''}` : money
  return { name, label: tip, value }
}

/** Returns the rows of an order's bill: charges, discounts and what was free. Expects an order from `splitFees`. */
export function listCharges(order: OrderDetail): Charges {
  const { fee, discount_fee, free_fee, other_fee, delivery_type, deliver_coupon_fee, total_goods_amount, score } = order
  const kind = toNumber(order.type)
  if (kind === OrderKind.PICKUP_CARD)
    return { charges: (other_fee ?? []).filter(({ name }) => name === 'deliver_fee').map(toRow), discounts: [], free: [] }
  if (kind === OrderKind.PRE_SALE_PROJECT) {
    const goods = toRow({ name: 'total_goods_amount', tip: '商品总价', amount: total_goods_amount })
    return { charges: [goods, { name: 'score', label: '所需积分', value: `${toNumber(score)}积分` }], discounts: [], free: [] }
  }

  function toCharge(line: FeeLine): ChargeRow {
    if (line.name !== 'deliver_fee' || !isFeeExplained(delivery_type))
      return toRow(line)
    const hasParts = isSet(line.delivery_plan_id)
    return { ...toRow(line), hasParts, tag: hasParts ? '' : line.tip_free }
  }
  const coupon = { name: 'deliver_coupon_fee', label: '运费券优惠', value: `-¥${formatPrice(deliver_coupon_fee)}` }
  const hasCoupon = toNumber(deliver_coupon_fee) > 0 && kind !== OrderKind.PRE_SALE_GOODS
  return {
    charges: (fee ?? []).map(toCharge),
    discounts: [...hasCoupon ? [coupon] : [], ...(discount_fee ?? []).map(toDiscount)],
    free: HIDES_FREE.includes(kind) ? [] : (free_fee ?? []).map(toCharge),
  }
}
