/*
 * Keeps a member's reminders and favourites and works out what they often buy. Favourites are a
 * map from goods id to a collection id and the price at the time of adding; the collection id is
 * what the app sends back to drop one, and the price shows later how much cheaper the goods
 * became. The lists turn goods into records through `goodsRecord`, and the often-bought list first
 * drops what the viewer can't buy.
 */
import type { CallContext, Calls } from '../core'
import type { Goods } from '../data/goods'
import type { Viewer, ViewFields } from './viewer'
import { randomInt } from 'node:crypto'
import { Refusal } from '../core'
import { sum } from '../data/money'
import { goodsRecord } from './goods-record'
import { isSold, viewerOf } from './viewer'

/** Goods that a member waits for, wants to find again or buys again and again. */
export const wishCalls: Calls = {
  'api/goods/addremind': changeReminder,
  'api/goodscollection/add': addFavourite,
  'api/goodscollection/cancel': dropFavourite,
  'api/goodscollection/collectionlist': listFavourites,
  'api/goodscollection/batchdel': dropFavourites,
  'api/cart/oftenBuy': listOftenBought,
}

/**
 * Only -1 removes the reminder; any other value, or none, adds it. Repeating either call changes
 * nothing.
 */
function changeReminder({ goods_id, is_remind }: { goods_id: string, is_remind?: number }, { requireMember }: CallContext) {
  const { awaited } = requireMember()
  if (is_remind === -1)
    awaited.delete(String(goods_id))
  else
    awaited.add(String(goods_id))
}

/**
 * A flash price counts only while pieces are left. With `left` 0, a promotion of 15 and a retail
 * price of 20, the result is 15.
 */
const priceOf = ({ flash, promotion, retail }: Goods) => flash?.left ? flash.price : promotion ?? retail

function addFavourite({ goods_id }: { goods_id: string }, { chain, requireMember }: CallContext) {
  const { favourites } = requireMember()
  const goods = chain.goods.byId(goods_id)
  if (!goods)
    throw new Refusal('商品已下架')
  // Adding a favourite again keeps its id and its first price, and also its place in the map, so
  // it doesn't move to the front of the list.
  const favourite = favourites.get(goods.goods_id) ?? { id: String(randomInt(10 ** 6, 10 ** 7)), price: priceOf(goods) }
  favourites.set(goods.goods_id, favourite)
  return { is_collected: 1, collection_id: favourite.id }
}

function dropFavourite({ collection_id }: { collection_id: string }, context: CallContext) {
  dropFavourites({ collection_ids: [collection_id] }, context)
  return { is_collected: 0 }
}

function dropFavourites({ collection_ids }: { collection_ids: (number | string)[] }, { requireMember }: CallContext) {
  const { favourites } = requireMember()
  const ids = new Set(collection_ids.map(String))
  // Ids may arrive as numbers, so they are compared as strings. Ids that match nothing are ignored
  // as long as at least one matches.
  const dropped = [...favourites].filter(([, { id }]) => ids.has(id))
  if (!dropped.length)
    throw new Refusal('该商品不在收藏中')
  dropped.forEach(([goodsId]) => favourites.delete(goodsId))
}

/** The newest favourites first. Sold-out goods are in a list of their own. */
function listFavourites(fields: ViewFields, context: CallContext) {
  const { favourites } = context.requireMember()
  const viewer = viewerOf(context, fields)
  // A map keeps the order of insertion, so reversing it puts the newest first. Favourites whose
  // goods can't be found are skipped here but stay in the member's map.
  const records = [...favourites].reverse().flatMap(([goodsId, { price }]) => {
    const goods = context.chain.goods.byId(goodsId)
    return goods ? favouriteRecord(goods, price, viewer) : []
  })
  return { list: records.filter(({ is_lack }) => !is_lack), lack_list: records.filter(({ is_lack }) => is_lack) }
}

function favouriteRecord(goods: Goods, formerPrice: number, viewer: Viewer) {
  // Compares with exactly 0, so goods without a flash sale aren't over.
  const isFlashOver = goods.flash?.left === 0 && !goods.batch
  // Goods with stock left but a finished flash sale count as lacking, yet offer no arrival notice,
  // since that looks at the stock alone. A former price of 20 and a present one of 15 give "5.00";
  // a price that rose gives "0.00".
  return {
    ...goodsRecord(goods, viewer),
    is_lack: goods.stock && !isFlashOver ? 0 : 1,
    label_tips: isFlashOver ? '已抢光' : '',
    is_show_arrival_notice: goods.stock ? 0 : 1,
    price_down_amount: Math.max(formerPrice - priceOf(goods), 0).toFixed(2),
  }
}

/** The goods in the member's orders and cart, those with the most pieces first. */
export function oftenBoughtGoods({ chain, member }: Viewer) {
  const lines = [...member?.cart ?? [], ...(member?.orders ?? []).flatMap(order => order.lines)]
  // Adds up pieces, not orders: 2 in the cart and 3 in an order make 5.
  const times = (goods: Goods) => sum(lines.filter(({ goods_id }) => goods_id === goods.goods_id), ({ num }) => num)
  // A count of 0 is falsy, so `filter` drops goods that were never picked. It also makes a new
  // array, so sorting doesn't reorder the shared catalogue.
  return chain.goods.all.filter(times).sort((one, other) => times(other) - times(one))
}

function listOftenBought(fields: ViewFields, context: CallContext) {
  // `oftenBoughtGoods` accepts a viewer without a member and would find nothing, so the member is
  // asked for first.
  context.requireMember()
  const viewer = viewerOf(context, fields)
  return oftenBoughtGoods(viewer).filter(one => isSold(one, viewer)).map(one => goodsRecord(one, viewer))
}
