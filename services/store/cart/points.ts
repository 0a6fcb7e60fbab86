import type { CallContext, Calls } from '../../core'
import type { ViewFields } from '../viewer'
import { Refusal } from '../../core'
import { movePoints } from '../../data/accounts'
import { countPieces, LineType, newLine } from '../../data/carts'
import { Business } from '../../data/goods'
import { secondsOf } from '../../data/orders'
import { Activity, PROMOTIONS } from '../../data/promotions'
import { viewerOf } from '../viewer'
import { findObstacle } from './limits'

/** Goods for points: the points are paid when the goods goes into the cart. */
export const pointsCalls: Calls = {
  'api/scoreactivity/exchange': exchange,
  'api/scoreactivity/cancelexchange': cancel,
}

interface ItemFields extends ViewFields { items_id: number | string }

function findItem({ items_id }: ItemFields, { chain }: CallContext) {
  const promotion = PROMOTIONS.find(({ id, activity }) => activity === Activity.Points && id === String(items_id))
  const [[name, offer] = []] = Object.entries(promotion?.offers ?? {})
  const goods = name && chain.goods.byName(name)
  if (!promotion || !offer || !goods)
    throw new Refusal('兑换活动已结束')
  return { billId: promotion.id, offer, goods, points: offer.points ?? 0 }
}

function exchange(fields: ItemFields, context: CallContext) {
  const member = context.requireMember()
  const viewer = viewerOf(context, fields)
  const { billId, offer, goods, points } = findItem(fields, context)
  const own = member.cart.filter(line => line.type === LineType.Points && line.billId === billId)
  if (member.score < points)
    throw new Refusal('积分不足')
  if (countPieces(own) >= offer.pieces)
    throw new Refusal(`该商品每人限兑${offer.pieces}件`)
  const obstacle = findObstacle(goods, countPieces(member.cart.filter(({ goods_id }) => goods_id === goods.goods_id)) + 1, viewer)
  if (obstacle)
    throw new Refusal(obstacle.text)
  movePoints(member, -points, `兑换${goods.name}`, secondsOf(context.chain.clock.now()))
  const line = own.find(({ store_id }) => store_id === viewer.storeId)
  if (line)
    line.num++
  else
    member.cart.push(newLine({ store_id: viewer.storeId, goods_id: goods.goods_id, num: 1, type: LineType.Points, billId, business: Business.Instant }))
}

function cancel({ quantity, ...fields }: ItemFields & { quantity: number }, context: CallContext) {
  const member = context.requireMember()
  const { billId, goods, points } = findItem(fields, context)
  const line = member.cart.find(one => one.type === LineType.Points && one.billId === billId && one.store_id === String(fields.store_id))
  if (!line || !Number.isInteger(quantity) || quantity < 1 || quantity > line.num)
    throw new Refusal('兑换信息有变化，请刷新后再试')
  line.num -= quantity
  if (!line.num)
    member.cart.splice(member.cart.indexOf(line), 1)
  movePoints(member, quantity * points, `取消兑换${goods.name}`, secondsOf(context.chain.clock.now()))
}
