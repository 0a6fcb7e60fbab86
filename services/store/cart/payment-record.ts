import type { Card } from '../../data/cards'
import type { Coupon } from '../../data/coupons'
import type { Viewer } from '../viewer'
import type { Till } from './till'
import { cardObstacle } from '../../data/cards'
import { isoDay } from '../../data/days'
import { toCents, toYuan } from '../../data/money'
import { couponsFor } from './choices'

/** Lists the member's coupons and cards, and tells which of them this order uses. */
export function paymentRecords(till: Till, viewer: Viewer) {
  const { coupons, hourFee, paidAmount, hourAmount, total, cards } = till
  const goodsCoupons = couponRecords(couponsFor(viewer, 1), paidAmount, coupons)
  const hasFee = Boolean(hourFee?.cost || hourFee?.usedCoupon)
  const feeCoupons = couponRecords(couponsFor(viewer, 2), hourAmount, hourFee?.usedCoupon ? [hourFee.usedCoupon] : [], hasFee)
  const paying = cards.map(({ card }) => card)
  const now = viewer.chain.clock.now()
  const ownCards = (viewer.member?.cards ?? []).map(card => ({ isStoredValue: card.isStoredValue, record: cardRecord(card, paying, now) }))
  return {
    coupon_list: goodsCoupons.usable,
    coupon_list_unavailable: goodsCoupons.others,
    deliver_coupon_list: feeCoupons.usable,
    deliver_coupon_unavailable: feeCoupons.others,
    card_voucher_list: ownCards.filter(({ isStoredValue }) => isStoredValue).map(({ record }) => record),
    other_card_list: ownCards.filter(({ isStoredValue }) => !isStoredValue).map(({ record }) => record),
    card_calculate_total: toYuan(total),
    card_type: !paying.length ? 0 : paying[0].isStoredValue ? 1 : 2,
    is_coupon_card: coupons.some(({ isWithoutCards }) => isWithoutCards) ? 2 : 1,
  }
}

/** `isNeeded` is false if there is nothing to take off, as when the order has no delivery fee. */
function couponRecords(coupons: Coupon[], amount: number, used: Coupon[], isNeeded = true) {
  const toRecord = (one: Coupon) => ({
    coupon_id: one.coupon_id,
    name: one.name,
    amount: one.amount,
    use_amount: one.use_amount,
    use_time: `即日起~${isoDay(new Date(one.end_time * 1000))}`,
    is_checked_has: used.includes(one) ? 1 : 0,
    goods_type: one.isStackable ? 4 : 1,
    is_share_card: one.isWithoutCards ? 2 : 1,
  })
  const isUsable = ({ use_amount }: Coupon) => isNeeded && amount > 0 && amount >= toCents(use_amount)
  return {
    usable: coupons.filter(isUsable).map(toRecord),
    others: coupons.filter(one => !isUsable(one)).map(one => ({ ...toRecord(one), reason: reasonAgainst(one, amount) })),
  }
}

function reasonAgainst({ use_amount, coupon_type }: Coupon, amount: number) {
  const missing = toCents(use_amount) - amount
  return missing > 0 ? `还差¥${toYuan(missing)}可用` : coupon_type === 2 ? '本单没有可抵扣的配送费' : '本单没有可用商品'
}

function cardRecord(card: Card, paying: Card[], now: Date) {
  return {
    card_no: card.card_no,
    card_name: card.name,
    expire: card.expire,
    balance_left: card.balance.toFixed(2),
    once: card.isForOneOrder ? 1 : 0,
    is_checked: paying.includes(card) ? 1 : 0,
    error: cardObstacle(card, now),
  }
}
