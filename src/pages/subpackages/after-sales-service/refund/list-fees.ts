import type { FeeLine, OrderDetail } from '@/api/order-records'
import { OrderKind, OrderType } from '@/constants/order'
import { isFeeExplained } from '@/utils/fee-parts'
import { formatPrice } from '@/utils/format'
import { isSet, toNumber } from '@/utils/numeric'

interface FeeRow {
  label: string
  value: string
  /** Why it costs nothing. */
  tag?: string
  /** A question mark offers to explain what the fee consists of. */
  hasParts?: boolean
}

const price = (amount: FeeLine['amount']) => `¥${formatPrice(amount)}`

/** For these kinds of orders, the services also list the fees and discounts that the order didn't have, with 0. */
const LISTS_ALL = [OrderKind.PRE_SALE_GOODS, OrderKind.NATIONWIDE_DELIVERY]

/** Lists the order's fees and discounts. */
export function listFees(order: OrderDetail): FeeRow[] {
  const kind = toNumber(order.type)
  if (kind === OrderKind.PICKUP_CARD) {
    return [
      { label: '商品总价', value: price(order.total_goods_amount) },
      { label: '配送费', value: '¥0.00' },
      { label: '提领卡', value: `-${price(order.card_discount_amount)}` },
    ]
  }

  const isLegacy = order.order_type === OrderType.LEGACY_MINI_PROGRAM_PRE_SALE
  const isShown = ({ amount }: FeeLine) => !LISTS_ALL.includes(kind) || toNumber(amount) > 0
  const isDiscountShown = (line: FeeLine) => isShown(line) || (isLegacy && toNumber(line.num) > 0)

  return [
    ...(order.fee ?? []).filter(isShown).map(({ tip, amount }) => ({ label: tip, value: price(amount) })),
    ...kind === OrderKind.PRE_SALE_GOODS ? [] : listDeliveryFees(order),
    ...(order.discount_fee ?? []).filter(isDiscountShown).map(({ name, tip, amount, num }) => ({
      label: tip,
      value: isLegacy && name === 'discount_score_amount' ? `${toNumber(num)}积分` : `-${price(amount)}`,
    })),
  ]
}

function listDeliveryFees({ delivery_type, deliver_info_detail, deliver_coupon_fee }: OrderDetail): FeeRow[] {
  const hasParts = isSet(deliver_info_detail?.delivery_plan_id)
  const fee = { label: '配送费', value: price(deliver_info_detail?.deliver_fee), hasParts, tag: hasParts ? '' : deliver_info_detail?.tip_free }
  const coupon = { label: '运费券优惠', value: `-${price(deliver_coupon_fee)}` }
  return [...isFeeExplained(delivery_type) ? [fee] : [], ...toNumber(deliver_coupon_fee) > 0 ? [coupon] : []]
}
