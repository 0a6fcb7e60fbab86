import type { CallContext, Calls } from '../core'
import { Refusal } from '../core'
import { goodsPicture, goodsRecord } from './goods-record'

export const goodsCalls: Calls = {
  'api/store/getrecommendgoods': getRecommendations,
  'api/goods/detail': getDetail,
}

interface RecommendFields { store_id: string, recommend_num?: number, goods_ids?: string[] }

/** What is on offer comes first; what lies in the cart is not recommended again. */
function getRecommendations({ store_id, recommend_num = 50, goods_ids = [] }: RecommendFields, context: CallContext) {
  return context.chain.goods.all
    .filter(({ goods_id, stock }) => stock > 0 && !goods_ids.map(String).includes(goods_id))
    .sort((one, other) => Number(other.promotion !== undefined) - Number(one.promotion !== undefined))
    .slice(0, recommend_num)
    .map(goods => goodsRecord(goods, context, String(store_id)))
}

function getDetail({ goods_id, code, store_id }: { goods_id?: string, code?: string, store_id: string }, context: CallContext) {
  const { all, byId } = context.chain.goods
  const goods = goods_id ? byId(goods_id) : all.find(one => one.code === code)
  if (!goods)
    throw new Refusal('商品已下架')
  const record = goodsRecord(goods, context, String(store_id))
  const sizes = goods.spu_id ? all.filter(one => one.spu_id === goods.spu_id) : []
  return {
    ...record,
    pic_url_more: [record.pic_url],
    specs_list: sizes.map(one => ({ goods_id: one.goods_id, pic_url: goodsPicture(context.headers, one), specs_name: one.size })),
    category_prop_list: [{ prop_name: '规格', prop_value: goods.size }, ...(goods.storage ? [{ prop_name: '储存方式', prop_value: goods.storage }] : [])],
    goods_quantity: Math.max(0, goods.stock - record.cart_num),
    refund_msg: '坏果包赔 · 售后无忧',
  }
}
