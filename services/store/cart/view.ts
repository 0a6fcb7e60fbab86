import type { CallContext } from '../../core'
import type { Position } from '../../data/places'
import type { ViewFields } from '../viewer'
import type { Choices } from './choices'
import { findOrder, secondsOf } from '../../data/orders'
import { viewerOf } from '../viewer'
import { cartRecord } from './records'
import { ringUp } from './till'

/** The fields that most calls of the cart have in common. */
export interface CartFields extends ViewFields {
  latitude?: number | string
  longitude?: number | string
  address_id?: string
  add_order_id?: string
}

/** The fields of a call for a settlement. */
export interface CheckFields extends CartFields {
  list: { cart_id: string, quantity: number }[]
  locate_latitude?: number
  locate_longitude?: number
  member_mobile?: string
  /** Lines whose new price the customer has seen, joined by "_". */
  confirm_cart_id?: string
  nationwide_confirm?: number
  /** Absent: no time was chosen; empty: at once. */
  advance_time?: string
  is_nextday_advance?: number
}

/** The position in these fields; nothing if it is unknown, for which the app sends 0. */
export function placeOf({ latitude, longitude }: CartFields): Position | undefined {
  return Number(latitude) && Number(longitude) ? { latitude: Number(latitude), longitude: Number(longitude) } : undefined
}

export function appendIsOver({ add_order_id }: CartFields, { member, chain }: CallContext) {
  const order = member && findOrder(member, add_order_id)
  return Boolean(add_order_id) && (order?.deadline ?? 0) <= secondsOf(chain.clock.now())
}

export function ring(fields: CartFields, context: CallContext, choices?: Choices) {
  return ringUp(viewerOf(context, fields), { place: placeOf(fields), isAppended: Boolean(fields.add_order_id), choices })
}

/** Answers with the cart. Remembers its prices, so that the customer can be told when one changes. */
export function answerCart(fields: CartFields, context: CallContext, message = '') {
  const till = ring(fields, context)
  const record = cartRecord(till, viewerOf(context, fields), placeOf(fields))
  for (const { line, price } of till.items) {
    line.firstPrice ??= price
    line.seenPrice = price
  }
  return { ...record, taste_fresh_msg: message }
}
