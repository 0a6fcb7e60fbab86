import type { SettlementGoods } from '@/api/settlement'
import { toNumber } from '@/utils/numeric'

/** The kind of card that pays for an order. The two kinds can't be used together. */
export enum CardKind {
  OWN = 1,
  OTHER = 2,
}

interface CardRow {
  kind: CardKind
  hasUsable: boolean
  goods: SettlementGoods
  couponCount: number
  fromPartner: boolean
}

/** Returns why cards of a kind can't be used for the order, or are not needed; empty if they can be used. */
export function describeCards({ kind, hasUsable, goods, couponCount, fromPartner }: CardRow) {
  const isOwn = kind === CardKind.OWN
  if (!hasUsable)
    return '无可用'
  const rule = toNumber(goods.is_coupon_card)
  if (rule === 2)
    return couponCount === 1 ? '不可与该优惠券同享' : '不可与优惠券同享'
  if (rule === 3)
    return '不可与部分优惠券同享'

  const used = toNumber(goods.card_type)
  const isExcluded = isOwn ? fromPartner && used === CardKind.OTHER : used === CardKind.OWN
  if (isExcluded)
    return `与${isOwn ? '其他卡券' : '禾岚卡'}不可同时使用`
  return toNumber(goods.real_amount) === 0 && couponCount ? `无需使用${isOwn ? '卡' : '卡券'}` : ''
}
