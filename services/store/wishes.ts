import type { CallContext, Calls } from '../core'
import { randomInt } from 'node:crypto'
import { Refusal } from '../core'

/** Goods that a member waits for or wants to find again. */
export const wishCalls: Calls = {
  'api/goods/addremind': changeReminder,
  'api/goodscollection/add': addFavourite,
  'api/goodscollection/cancel': dropFavourite,
}

function changeReminder({ goods_id, is_remind }: { goods_id: string, is_remind?: number }, { requireMember }: CallContext) {
  const { awaited } = requireMember()
  if (is_remind === -1)
    awaited.delete(String(goods_id))
  else
    awaited.add(String(goods_id))
}

function addFavourite({ goods_id }: { goods_id: string }, { chain, requireMember }: CallContext) {
  const { favourites } = requireMember()
  const goods = chain.goods.byId(goods_id)
  if (!goods)
    throw new Refusal('商品已下架')
  const collection_id = favourites.get(goods.goods_id) ?? String(randomInt(10 ** 6, 10 ** 7))
  favourites.set(goods.goods_id, collection_id)
  return { is_collected: 1, collection_id }
}

function dropFavourite({ collection_id }: { collection_id: string }, { requireMember }: CallContext) {
  const { favourites } = requireMember()
  const [goodsId] = [...favourites].find(([, id]) => id === String(collection_id)) ?? []
  if (!goodsId)
    throw new Refusal('该商品不在收藏中')
  favourites.delete(goodsId)
  return { is_collected: 0 }
}
