import type { Goods } from '../../data/goods'
import type { Viewer } from '../viewer'
import { Refusal } from '../../core'
import { countPieces, LineType } from '../../data/carts'
import { findOffer } from '../../data/promotions'
import { checkTaster } from '../taste-tests'
import { isReached } from './groups'
import { ringUp } from './till'

/** The types of lines that `addGoods` adds under an offer. Goods for points, and gifts, are added elsewhere. */
export const SPECIAL_TYPES = [LineType.Exchange, LineType.Stamps, LineType.Test]

/** `errno` on which the app reloads the cart, because its exchange offers have changed. */
const EXCHANGE_CHANGED = '231205'

/** The id of the promotion under which these pieces can be added. Refuses if its conditions or limits forbid it. */
export function takeOffer(type: LineType, goods: Goods, billId: string, quantity: number, viewer: Viewer) {
  const found = findOffer(type, goods, billId)
  if (!found)
    throw new Refusal('活动已结束', EXCHANGE_CHANGED)
  const { promotion, offer } = found
  const { member, storeId } = viewer
  const taken = member?.cart.filter(line => line.store_id === storeId && line.type === type && line.billId === promotion.id) ?? []
  const own = taken.filter(({ goods_id }) => goods_id === goods.goods_id)
  if (countPieces(own) + quantity > offer.pieces)
    throw new Refusal(`该活动商品限购${offer.pieces}件`, EXCHANGE_CHANGED)
  if (type === LineType.Test)
    checkTaster(goods, quantity, viewer)
  if (type !== LineType.Exchange)
    return promotion.id

  if (!isReached(promotion, ringUp(viewer).items))
    throw new Refusal('暂不满足换购条件，去凑单吧', EXCHANGE_CHANGED)
  const kinds = new Set([...taken.map(({ goods_id }) => goods_id), goods.goods_id])
  if (promotion.choice && kinds.size > promotion.choice)
    throw new Refusal(`最多换购${promotion.choice}款商品哟~`, EXCHANGE_CHANGED)
  return promotion.id
}
