import type { Coupon } from '../../data/coupons'
import { sum, toCents, toYuan } from '../../data/money'

export interface Fee {
  /** The fee to pay, and the fee before all reductions, in cents. */
  cost: number
  full: number
  detail: { name: string, cost: string }[]
  discount?: { name: string, cost: string }
  coupon: { name: string, cost: string }[]
  usedCoupon?: Coupon
  /** The goods amount from which there is no basic fee, and how much is missing to it, in cents. */
  freeFrom: number
  missing: number
  note: string
}

const FAR = 3000

const INSTANT = { basic: 500, far: 200, freeFrom: 3900 }
const PARCEL = { basic: 1000, far: 0, freeFrom: 9900 }

export const START_AMOUNT = 2000

const NOTES = {
  instant: '<p>基础配送费5元，商品满39元免基础配送费；</p><p>配送距离超过3公里加收2元。</p>',
  parcel: '<p>全国送每单运费10元，满99元包邮。</p>',
}

/** What a coupon takes off the fee. One without an amount pays the whole fee. */
const savedFee = ({ amount }: Coupon, fee: number) => amount ? Math.min(toCents(amount), fee) : fee

/** The delivery fee for goods of `amount` cents. There is none if no goods are chosen. */
export function feeFor(kind: 'instant' | 'parcel', amount: number, { metres = 0, coupons = [], isAppended = false }: { metres?: number, coupons?: Coupon[], isAppended?: boolean } = {}): Fee {
  const { basic, far, freeFrom } = kind === 'instant' ? INSTANT : PARCEL
  const parts = amount ? [{ name: '基础配送费', cents: basic }, { name: '远距离加价', cents: metres > FAR ? far : 0 }].filter(({ cents }) => cents) : []
  const full = sum(parts, ({ cents }) => cents)
  const isFree = amount >= freeFrom
  const dropped = isAppended ? full : isFree && full ? basic : 0
  const left = full - dropped
  const usedCoupon = left ? bestFeeCoupon(coupons, amount) : undefined
  const saved = usedCoupon ? savedFee(usedCoupon, left) : 0
  return {
    cost: left - saved,
    full,
    detail: parts.map(({ name, cents }) => ({ name, cost: toYuan(cents) })),
    discount: dropped ? { name: isAppended ? '追加商品免配送费' : `满${freeFrom / 100}元免基础配送费`, cost: toYuan(dropped) } : undefined,
    coupon: usedCoupon ? [{ name: usedCoupon.name, cost: toYuan(saved) }] : [],
    usedCoupon,
    freeFrom,
    missing: Math.max(freeFrom - amount, 0),
    note: NOTES[kind],
  }
}

function bestFeeCoupon(coupons: Coupon[], amount: number) {
  return coupons
    .filter(({ coupon_type, use_amount }) => coupon_type === 2 && amount >= toCents(use_amount))
    .sort((one, other) => savedFee(other, Infinity) - savedFee(one, Infinity))[0]
}
