import type { CallContext, Calls } from '../../core'
import type { OrderLine } from '../../data/orders'
import type { ViewFields } from '../viewer'
import type { OrderFields } from './change'
import { Refusal } from '../../core'
import { LineType } from '../../data/carts'
import { addGoods } from '../cart/add'
import { bookDays, goodsRecord } from '../goods-record'
import { viewerOf } from '../viewer'
import { requireOrder } from './change'

export const againCalls: Calls = {
  'api/order/again': buyAgain,
}

/** Puts the goods of an order into the cart again. Returns those that can't be added, such as sold-out ones. */
function buyAgain({ order_id, ...fields }: OrderFields & ViewFields, context: CallContext) {
  const order = requireOrder({ order_id }, context)
  const view = { store_id: fields.store_id || order.storeId, delivery_type: fields.delivery_type || order.mode }
  const viewer = viewerOf(context, view)
  return order.lines.filter(({ type }) => type !== LineType.Gift).flatMap((line) => {
    if (addLine(line, view, context))
      return []
    const goods = context.chain.goods.byId(line.goods_id)
    return goods ? [{ ...goodsRecord(goods, viewer), quantity: line.num }] : []
  })
}

/** Adds an ordered line to the cart, without its special offer, which was only for that order. False if refused. */
function addLine({ goods_id, num, business, properties }: OrderLine, view: ViewFields, context: CallContext) {
  const booking = context.chain.goods.byId(goods_id)?.booking
  const [day] = booking ? bookDays(booking, context.chain.clock.now()) : []
  try {
    addGoods({ ...view, goods_id, quantity: num, business_type: business, property_value_id_list: properties, delivery_date: day?.date, delivery_period: day?.period[0] }, context)
    return true
  }
  catch (error) {
    if (error instanceof Refusal)
      return false
    throw error
  }
}
