import type { CallContext, Calls } from '../core'
import type { Goods } from '../data/goods'
import type { Viewer, ViewFields } from './viewer'
import { Refusal } from '../core'
import { dayName } from '../data/days'
import { getDetail, getDetails, shareGoods } from './goods-detail'
import { goodsRecord, propertiesOf } from './goods-record'
import { businessOf, isSold, viewerOf } from './viewer'

export const goodsCalls: Calls = {
  'api/store/getrecommendgoods': getRecommendations,
  'api/goods/detail': getDetail,
  'api/goods/batchdetail': getDetails,
  'api/goods/specs': getSpecs,
  'api/goods/share': shareGoods,
}

interface RecommendFields extends ViewFields { recommend_num?: number, goods_ids?: string[] }

/** Recommends goods, but none of those that are in the cart (`goods_ids`). */
function getRecommendations({ recommend_num = 50, goods_ids = [], ...fields }: RecommendFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const inCart = new Set(goods_ids.map(String))
  return recommendedGoods(viewer)
    .filter(one => !inCart.has(one.goods_id))
    .slice(0, recommend_num)
    .map(one => goodsRecord(one, viewer))
}

/** All goods on sale now, by their place in a ranking: all first places, then all second ones, and so on. */
export function recommendedGoods(viewer: Viewer) {
  const { goods, rankings } = viewer.chain
  const favour = (one: Goods) => rankings.placeOf(one)?.place ?? 100 + Number(one.goods_id) * 7919 % 997
  return goods.all
    .filter(one => one.stock > 0 && one.flash?.left !== 0 && isSold(one, viewer))
    .sort((one, other) => favour(one) - favour(other))
}

/** The goods and its batch that expires soon, if any, each with the sizes and preparations to choose from. */
function getSpecs({ goods_id, ...fields }: ViewFields & { goods_id: string }, context: CallContext) {
  const { byId, batchesOf, sizesOf } = context.chain.goods
  const viewer = viewerOf(context, fields)
  const goods = byId(goods_id)
  if (!goods)
    throw new Refusal('商品已下架')

  const batches = batchesOf(goods)
  return batches.map((batch) => {
    const record = goodsRecord(batch, viewer)
    return {
      ...record,
      specs_list: sizesOf(batch).map(size => ({
        goods_id: size.goods_id === batch.batchOf ? batch.goods_id : size.goods_id,
        specs_name: size.size,
        is_lack: (size.goods_id === batch.batchOf ? batch : size).stock ? 0 : 1,
        business_type: businessOf(size, viewer),
      })),
      property_list: propertiesOf(batch),
      goods_quantity: Math.max(0, batch.stock - record.cart_num),
      batch_name: batches.length > 1 ? `${dayName(context.chain.clock.now(), batch.endsIn ?? 10)}到期` : '',
      show_date: batches.length > 1 ? 1 : 0,
    }
  })
}
