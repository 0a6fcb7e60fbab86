import type { CallContext, Calls } from '../core'
import type { Goods } from '../data/goods'
import type { Viewer, ViewFields } from './viewer'
import { Refusal } from '../core'
import { dayName, endOfDay } from '../data/days'
import { goodsPicture, goodsRecord } from './goods-record'
import { businessOf, isSold, viewerOf } from './viewer'

export const goodsCalls: Calls = {
  'api/store/getrecommendgoods': getRecommendations,
  'api/goods/detail': getDetail,
  'api/goods/batchdetail': getDetails,
  'api/goods/specs': getSpecs,
}

interface RecommendFields extends ViewFields { recommend_num?: number, goods_ids?: string[] }

/** What lies in the cart is not recommended again. */
function getRecommendations({ recommend_num = 50, goods_ids = [], ...fields }: RecommendFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const inCart = new Set(goods_ids.map(String))
  return recommendedGoods(viewer)
    .filter(one => !inCart.has(one.goods_id))
    .slice(0, recommend_num)
    .map(one => goodsRecord(one, viewer))
}

/** What can be had now. Favourites of all rankings come first, in turn. */
export function recommendedGoods(viewer: Viewer) {
  const { goods, rankings } = viewer.chain
  const favour = (one: Goods) => rankings.placeOf(one)?.place ?? 100 + Number(one.goods_id) * 7919 % 997
  return goods.all
    .filter(one => one.stock > 0 && one.flash?.left !== 0 && isSold(one, viewer))
    .sort((one, other) => favour(one) - favour(other))
}

interface DetailFields extends ViewFields { goods_id?: string, code?: string }

function getDetail({ goods_id, code, ...fields }: DetailFields, context: CallContext) {
  const { all, byId } = context.chain.goods
  const goods = goods_id ? byId(goods_id) : all.find(one => one.code === code)
  if (!goods)
    throw new Refusal('商品已下架')
  return detailOf(goods, viewerOf(context, fields))
}

function getDetails({ goods_id, ...fields }: ViewFields & { goods_id: string[] }, context: CallContext) {
  const viewer = viewerOf(context, fields)
  return goods_id.flatMap(id => context.chain.goods.byId(id) ?? []).map(goods => detailOf(goods, viewer))
}

function detailOf(goods: Goods, viewer: Viewer) {
  const record = goodsRecord(goods, viewer)
  const { sizesOf, batchesOf } = viewer.chain.goods
  const batches = batchesOf(goods)
  return {
    ...record,
    pic_url_more: [record.pic_url],
    specs_list: goods.spu_id
      ? sizesOf(goods).map(one => ({ goods_id: one.goods_id, pic_url: goodsPicture(viewer.headers, one), specs_name: one.size }))
      : [],
    property_list: propertiesOf(goods),
    ...batchPrice(goods),
    temporary_goods: batches.length > 1 ? batches.map(one => batchChoice(one, viewer)) : [],
    category_prop_list: [{ prop_name: '规格', prop_value: goods.size }, ...(goods.storage ? [{ prop_name: '储存方式', prop_value: goods.storage }] : [])],
    goods_quantity: Math.max(0, goods.stock - record.cart_num),
    ...(goods.flash && { is_start: 1, end_time: endOfDay(viewer.chain.clock.now()) }),
    refund_msg: '坏果包赔 · 售后无忧',
  }
}

/** A batch that ends sooner is a goods with a price of its own, not one on offer. */
function batchPrice({ batchOf, promotion, retail }: Goods) {
  return batchOf && { retail_price: promotion?.toFixed(2), market_price: retail.toFixed(2), promotion_price: undefined, promotion_label: [] }
}

/** Only a batch that ends sooner has a name. */
function batchChoice(batch: Goods, { chain }: Viewer) {
  const { goods_id, batchOf, endsIn = 0, stock } = batch
  return {
    goods_id,
    retail_price: (batchOf ? batch.promotion : batch.retail)?.toFixed(2),
    specs_name: batchOf ? `${dayName(chain.clock.now(), endsIn)}到期` : '',
    is_lack: stock ? 0 : 1,
  }
}

/** The goods and its batch that ends sooner, each with the sizes and preparations to choose from. */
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

/** Ids of the preparations: the group's number, then the choice's. */
export function propertiesOf({ preparations = {} }: Goods) {
  return Object.entries(preparations).map(([property_name, choices], group) => ({
    goods_property_id: group + 1,
    property_name,
    valueList: Object.entries(choices).map(([value_name, surcharge], at) => ({
      property_value_id: (group + 1) * 10 + at + 1,
      value_name,
      retail_price: surcharge.toFixed(2),
      quantity: 1,
      note: '',
    })),
  }))
}
