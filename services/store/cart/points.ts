import type { Member } from '../../data/members'
import type { PointsItem } from '../../data/points-items'
import type { Viewer } from '../viewer'
import { Refusal } from '../../core'
import { countPieces, LineType, newLine } from '../../data/carts'
import { Business } from '../../data/goods'
import { findObstacle } from './limits'

/** The line of a goods bought with points, in the cart of one store. */
export function findPointsLine({ cart }: Member, { id }: PointsItem, storeId: string) {
  return cart.find(({ type, billId, store_id }) => type === LineType.Points && billId === id && store_id === storeId)
}

export function addForPoints(member: Member, item: PointsItem, viewer: Viewer) {
  const { chain, storeId } = viewer
  const goods = chain.goods.byName(item.name)
  if (!goods)
    throw new Refusal('兑换活动已结束')
  const own = member.cart.filter(({ type, billId }) => type === LineType.Points && billId === item.id)
  if (countPieces(own) >= item.most)
    throw new Refusal(`该商品每人限兑${item.most}件`)
  const obstacle = findObstacle(goods, countPieces(member.cart.filter(({ goods_id }) => goods_id === goods.goods_id)) + 1, viewer)
  if (obstacle)
    throw new Refusal(obstacle.text)
  const line = findPointsLine(member, item, storeId)
  if (line)
    line.num++
  else
    member.cart.push(newLine({ store_id: storeId, goods_id: goods.goods_id, num: 1, type: LineType.Points, billId: item.id, business: Business.Instant }))
}

export function removeForPoints(member: Member, item: PointsItem, { storeId }: Viewer, quantity: number) {
  const line = findPointsLine(member, item, storeId)
  if (!line || !Number.isInteger(quantity) || quantity < 1 || quantity > line.num)
    throw new Refusal('兑换信息有变化，请刷新后再试')
  line.num -= quantity
  if (!line.num)
    member.cart.splice(member.cart.indexOf(line), 1)
}
