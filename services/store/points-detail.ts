import type { CallContext, Calls } from '../core'
import type { ViewFields } from './viewer'
import { Refusal } from '../core'
import { POINTS_ITEMS, PointsItemType } from '../data/points-items'
import { RANKS } from '../data/ranks'
import { storyOf } from './goods-detail'
import { goodsRecord } from './goods-record'
import { itemRecord } from './points-shop'
import { viewerOf } from './viewer'

export const pointsDetailCalls: Calls = {
  'api/scoreactivity/detail': getDetail,
}

const ITEM_GONE = '20241120'

/** One item of the points shop. If it is one of the chain's goods, it has all that the goods' own page shows. */
function getDetail({ items_id, ...fields }: ViewFields & { items_id: string }, context: CallContext) {
  const member = context.requireMember()
  const item = POINTS_ITEMS.find(({ id, type }) => id === String(items_id) && type !== PointsItemType.Coupon)
  if (!item)
    throw new Refusal('该商品已下架', ITEM_GONE)
  const viewer = viewerOf(context, fields)
  const goods = context.chain.goods.byName(item.name)
  const record = itemRecord(item, member, viewer)
  const { level = 0, type, most } = item
  return {
    score_activity_items: {
      ...(goods ? { ...goodsRecord(goods, viewer), ...storyOf(goods, context) } : { pic_url_more: 'pic_url' in record ? [record.pic_url] : [] }),
      ...record,
      source_type: type,
      button_text: level > member.rank ? `${RANKS[level].rank_name}专享` : '',
    },
    exchange_desc: {
      activity_time: '每月1日至月末',
      exchange_num_limit: most,
      desc: type === PointsItemType.Code ? '兑换后可在“我的兑换”中查看券码，兑换成功后不可取消。' : '兑换的商品会放入购物车，结算后随订单配送。',
    },
  }
}
