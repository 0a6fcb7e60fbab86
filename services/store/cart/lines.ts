import type { CallContext, Calls } from '../../core'
import type { CartLine } from '../../data/carts'
import type { AddFields } from './add'
import type { CartFields } from './view'
import { Refusal } from '../../core'
import { LineType } from '../../data/carts'
import { Mode } from '../../data/stores'
import { viewerOf } from '../viewer'
import { addGoods, findShelfLine } from './add'
import { chooseSlot } from './limits'
import { lineRecord } from './records'
import { answerCart, appendIsOver, placeOf, ring } from './view'

/** Calls that load the cart or change its lines. They answer with the whole cart, unless `is_in_cart` is 0. */
export const cartLineCalls: Calls = {
  'apiv1/cart/index': loadCart,
  'apiv1/cart/increase': increase,
  'apiv1/cart/exchangegoods': exchangeGoods,
  'apiv1/cart/update': updateQuantity,
  'apiv1/cart/decrease': decrease,
  'apiv1/cart/deletegoods': deleteLines,
  'apiv1/cart/select': selectLines,
  'apiv1/cart/deliveryat': setDelivery,
}

function loadCart(fields: CartFields, context: CallContext) {
  context.requireMember()
  const { stores } = context.chain
  const store = stores.byId(fields.store_id)
  const place = placeOf(fields)
  if (!store)
    throw new Refusal('门店不存在')
  if (appendIsOver(fields, context))
    throw new Refusal('追加商品时间已结束', '20250115')
  const isBrought = [Mode.Instant, Mode.HalfDay].includes(Number(fields.delivery_type))
  if (fields.address_id && place && isBrought && !stores.deliversTo(place, store))
    // The app shows this text as the store's name in its question to the customer.
    throw new Refusal(store.name, '9230818')
  return {
    goods: answerCart(fields, context),
    delivery_type_list: stores.record(store, place ?? store).delivery_type_list,
  }
}

interface LineFields extends CartFields { cart_id: string }

function findLine({ cart_id, store_id }: LineFields, { requireMember }: CallContext): CartLine {
  const line = requireMember().cart.find(one => one.cart_id === String(cart_id) && one.store_id === String(store_id))
  if (!line)
    throw new Refusal('购物车商品有变化，请刷新后再试', '153008')
  if (line.type === LineType.Points)
    throw new Refusal('积分商品请通过兑换增减')
  return line
}

/** Adds pieces like those of the line: same offer, preparations and slot. Returns a message or an empty text. */
function addTo({ type, goods_id, properties, billId, business, slot }: CartLine, quantity: number, fields: AddFields | LineFields, context: CallContext) {
  return addGoods({
    store_id: fields.store_id,
    delivery_type: fields.delivery_type,
    goods_id,
    type,
    quantity,
    bill_id: billId,
    business_type: business,
    property_value_id_list: properties,
    delivery_date: slot?.date,
    delivery_period: slot?.period,
  }, context).taste_fresh_msg
}

function increase(fields: LineFields, context: CallContext) {
  const message = addTo(findLine(fields, context), 1, fields, context)
  return answerCart(fields, context, message)
}

/** The cart names the line (`cart_id`), the page of a goods only the goods (`goods_id`). */
function updateQuantity({ quantity, goods_id = '', ...fields }: LineFields & { quantity: number, goods_id?: string }, context: CallContext) {
  const line = fields.cart_id ? findLine(fields, context) : findShelfLine({ goods_id, ...fields }, context)
  if (!Number.isInteger(quantity) || quantity < 0)
    throw new Refusal('购买数量有误')
  if (quantity > line.num)
    return answerCart(fields, context, addTo(line, quantity - line.num, fields, context))
  setNum(line, quantity, context)
  return answerCart(fields, context)
}

function decrease(fields: LineFields, context: CallContext) {
  const line = findLine(fields, context)
  setNum(line, line.num - 1, context)
  return answerCart(fields, context)
}

function setNum(line: CartLine, num: number, { requireMember }: CallContext) {
  const { cart } = requireMember()
  line.num = num
  if (!num)
    cart.splice(cart.indexOf(line), 1)
}

/** Replaces a line by the same goods with other options or in another size. If that is refused, the line stays. */
function exchangeGoods({ source_cart_id = '', ...fields }: AddFields & { source_cart_id?: string }, context: CallContext) {
  const { cart } = context.requireMember()
  const at = cart.findIndex(one => one.cart_id === String(source_cart_id))
  if (at < 0)
    throw new Refusal('商品信息有变化，请重新选择', '20030407')
  const [source] = cart.splice(at, 1)
  const before = cart.length
  try {
    const { taste_fresh_msg } = addGoods({ ...fields, type: source.type, bill_id: source.billId, business_type: source.business }, context)
    cart.splice(at, 0, ...cart.splice(before))
    return answerCart(fields, context, taste_fresh_msg)
  }
  catch (refusal) {
    cart.splice(at, 0, source)
    throw refusal
  }
}

/**
 * Deletes the lines with these ids, or all lines of the store if the list is empty. Goods bought with points stay,
 * because only cancelling the exchange gives the points back.
 */
function deleteLines({ cart_id_array, ...fields }: CartFields & { cart_id_array: string[] }, context: CallContext) {
  const member = context.requireMember()
  const ids = cart_id_array.map(String)
  const isGone = ({ cart_id, store_id, type }: CartLine) =>
    store_id === String(fields.store_id) && type !== LineType.Points && (!ids.length || ids.includes(cart_id))
  member.cart.splice(0, Infinity, ...member.cart.filter(line => !isGone(line)))
  return answerCart(fields, context)
}

function selectLines({ cart_id, is_selected, ...fields }: CartFields & { cart_id: string[], is_selected: number }, context: CallContext) {
  const ids = cart_id.map(String)
  // Exchanged goods can't be selected by themselves: they go with the order.
  const lines = context.requireMember().cart.filter(({ store_id, type, cart_id }) =>
    store_id === String(fields.store_id) && type !== LineType.Exchange && (!ids.length || ids.includes(cart_id)))
  lines.forEach(line => line.isSelected = Boolean(is_selected))
  const viewer = viewerOf(context, fields)
  const short = ring(fields, context).bought.filter(({ line, pieces }) => lines.includes(line) && pieces < line.num)
  const tips_quantity_list = short.map(item => ({ ...lineRecord(item, viewer), diff_quantity: item.pieces - item.line.num }))
  short.forEach(({ line, pieces }) => line.num = pieces)
  return { list: answerCart(fields, context), message: '', tips_quantity_list, tips_express_list: [] }
}

interface DeliveryFields extends LineFields { is_in_cart: number, delivery_date: string, delivery_period: string }

function setDelivery({ is_in_cart, delivery_date, delivery_period, ...fields }: DeliveryFields, context: CallContext) {
  const line = findLine(fields, context)
  const goods = context.chain.goods.byId(line.goods_id)
  line.slot = goods && chooseSlot(goods, delivery_date, delivery_period, [], context.chain.clock.now())
  return is_in_cart ? answerCart(fields, context) : null
}
