import type { CallContext, Calls } from '../../core'
import type { Goods } from '../../data/goods'
import type { Promotion } from '../../data/promotions'
import type { Viewer, ViewFields } from '../viewer'
import { Refusal } from '../../core'
import { LineType } from '../../data/carts'
import { PROMOTIONS } from '../../data/promotions'
import { goodsRecord } from '../goods-record'
import { viewerOf } from '../viewer'

export const giftCalls: Calls = {
  'api/freesale/freegoods': getGifts,
  'api/freesale/selection': chooseGifts,
}

export interface Gift {
  goods: Goods
  /** How many pieces the promotion gives, and how many of these are in stock. */
  given: number
  pieces: number
}

export function giftsOf({ gifts = {} }: Promotion, { chain }: Viewer): Gift[] {
  return Object.entries(gifts).flatMap(([name, given]) => {
    const goods = chain.goods.byName(name)
    return goods ? { goods, given, pieces: Math.min(given, goods.stock) } : []
  })
}

/** The record of a gift that a promotion offers. */
export function giftOffer({ goods, given, pieces }: Gift, viewer: Viewer) {
  return {
    ...goodsRecord(goods, viewer),
    cart_type: LineType.Gift,
    is_selected: 0,
    cart_quantity: pieces,
    bill_free_quantity: given,
    limit_tips: '',
  }
}

/** The gifts that the customer has chosen, or else the first ones in stock. */
export function chosenGifts(promotion: Promotion, viewer: Viewer) {
  const gifts = giftsOf(promotion, viewer)
  const chosen = gifts.filter(({ goods }) => viewer.member?.gifts.get(promotion.id)?.includes(goods.goods_id))
  return chosen.length ? chosen : gifts.filter(({ pieces }) => pieces).slice(0, promotion.choice)
}

interface BillFields extends ViewFields { bill_id: number | string }

function findBill({ bill_id }: BillFields) {
  const promotion = PROMOTIONS.find(({ id, gifts }) => gifts && id === String(bill_id))
  if (!promotion)
    throw new Refusal('活动已结束', '230717')
  return promotion
}

function getGifts(fields: BillFields, context: CallContext) {
  context.requireMember()
  const viewer = viewerOf(context, fields)
  const promotion = findBill(fields)
  const chosen = new Set(chosenGifts(promotion, viewer).map(({ goods }) => goods))
  return {
    list: giftsOf(promotion, viewer).map(gift => ({ ...giftOffer(gift, viewer), is_selected: chosen.has(gift.goods) ? 1 : 0 })),
    bill: { free_sale_goods: promotion.choice ?? 1 },
  }
}

function chooseGifts({ list, ...fields }: BillFields & { list: { goods_id: string }[] }, context: CallContext) {
  const member = context.requireMember()
  const promotion = findBill(fields)
  const offered = giftsOf(promotion, viewerOf(context, fields)).filter(({ pieces }) => pieces).map(({ goods }) => goods.goods_id)
  const ids = [...new Set(list.map(({ goods_id }) => String(goods_id)))]
  if (ids.length > (promotion.choice ?? 1) || !ids.every(id => offered.includes(id)))
    throw new Refusal('赠品信息有变化，请重新选择', '230717')
  member.gifts.set(promotion.id, ids)
}
