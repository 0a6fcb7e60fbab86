import type { CallContext, Calls } from '../../core'
import type { ChoiceFields } from './choices'
import type { Till } from './till'
import type { CheckFields } from './view'
import { Refusal } from '../../core'
import { Business } from '../../data/goods'
import { Mode } from '../../data/stores'
import { listChanges, refuseChangedCart, refuseLoad, refuseStranger, refuseTime } from './checks'
import { readOpenChoices } from './choices'
import { settlementRecord } from './settlement-record'
import { placeOf, ring } from './view'

export const settlementCalls: Calls = {
  'apiv1/cart/check': checkCart,
  'apiv1/cart/chgaddress': priceAnew,
}

/** Answers with the settlement of the chosen lines, or refuses with the reason why they can't be ordered. */
function checkCart(fields: CheckFields, context: CallContext) {
  const till = ring(fields, context)
  refuseStranger(fields, context)
  refuseChangedCart(fields, till, context)
  refuseTime(fields, till, context)
  refuseLoad(fields, till, context)
  context.requireMember().bag = undefined
  return answer(till, fields, context)
}

function answer(till: Till, fields: CheckFields, context: CallContext) {
  context.requireMember().pricedFor = fields.address_id
  return { ...settlementRecord(till, fields, context), ...listChanges(fields, till, context) }
}

interface PriceFields extends CheckFields, ChoiceFields {
  /** Absent: the bag stays as it was chosen before. */
  shopping_bag_checked?: number | string
  score_bag_checked?: number | string
}

/** Settles the same lines again after the customer has changed a choice, the address or the time. */
function priceAnew({ shopping_bag_checked, score_bag_checked, ...fields }: PriceFields, context: CallContext) {
  const member = context.requireMember()
  if (shopping_bag_checked !== undefined)
    member.bag = { id: Number(shopping_bag_checked), isForPoints: Boolean(Number(score_bag_checked)) }
  const till = ring(fields, context, readOpenChoices(fields, member.bag))
  refuseStranger(fields, context)
  refuseChangedCart(fields, till, context)
  refuseQuickerWay(fields, till, context)
  refuseLoad(fields, till, context)
  return answer(till, fields, context)
}

/** Refuses if the address of a nationwide order moves into the reach of a store that could deliver goods sooner. */
function refuseQuickerWay(fields: CheckFields, { bought }: Till, { chain: { stores, goods }, requireMember }: CallContext) {
  const { addresses, pricedFor } = requireMember()
  const place = placeOf(fields)
  const former = addresses.find(({ address_id }) => address_id === pricedFor)
  const isNewlyInReach = place && former && stores.deliversTo(place) && !stores.deliversTo(former)
  const isOnShelves = bought.some(({ line }) => goods.byId(line.goods_id)?.business === Business.InstantAndNationwide)
  if (Number(fields.delivery_type) === Mode.Nationwide && isNewlyInReach && isOnShelves)
    throw new Refusal('新地址可由附近门店配送，请返回购物车重新确认商品', '20260806')
}
