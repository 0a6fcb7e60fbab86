import type { ExchangeLog } from '../../src/api/points-records'
import type { CallContext, Calls } from '../core'
import type { Member } from '../data/members'
import type { Exchange, PointsItem } from '../data/points-items'
import type { PageFields } from '../records'
import type { Viewer, ViewFields } from './viewer'
import { fileUrl, Refusal } from '../core'
import { earnedPoints, expiringPoints, movePoints, usablePoints } from '../data/accounts'
import { newCoupon } from '../data/coupons'
import { isoMinute } from '../data/days'
import { secondsOf } from '../data/orders'
import { newBrandCode, POINTS_ITEMS, PointsItemType } from '../data/points-items'
import { PROGRAMME_CITIES, RANKS } from '../data/ranks'
import { pageOf } from '../records'
import { addForPoints, findPointsLine, removeForPoints } from './cart/points'
import { goodsPicture } from './goods-record'
import { viewerOf } from './viewer'

/** The points shop. An exchange takes the points at once: goods go into the cart, coupons and codes to the member. */
export const pointsShopCalls: Calls = {
  'api/scoreactivity/index': getHome,
  'api/scoreactivity/list': getItems,
  'api/scoreactivity/exchange': exchange,
  'api/scoreactivity/cancelexchange': cancel,
  'api/scoreactivity/myexchange': getExchanged,
  'api/scoreactivity/exchangelog': listExchanges,
}

const LEVEL_TOO_LOW = '260518'

/** The filters by points, in the order of their numbers (`score_type`). The first one shows everything. */
const RANGES: [name: string, from: number, to: number][] = [
  ['全部积分', 0, Number.POSITIVE_INFINITY],
  ['200以内', 0, 200],
  ['201-500', 201, 500],
  ['500以上', 501, Number.POSITIVE_INFINITY],
]

const LABELS: ((item: PointsItem) => boolean)[] = [() => true, ({ isNew }) => Boolean(isNew), ({ cash }) => !cash, ({ cash }) => cash > 0]

function getHome({ city }: { city: string }, { headers, requireMember, chain }: CallContext) {
  const member = requireMember()
  const url = (path: string) => fileUrl(headers, path)
  const expiring = expiringPoints(member, chain.clock.now())
  const ranks = RANKS.slice(1).map(({ energy, ...rank }) => ({
    ...rank,
    upgrade_energy: energy,
    card_url: url(`qorapp/levels/${rank.rank_id}/card.png`),
    bg_url: url(`qorapp/levels/${rank.rank_id}/background.png`),
  }))
  return {
    score_card: {
      score: member.score,
      valid_score: usablePoints(member),
      current_level_id: member.rank,
      current_energy: member.energy,
      expired_score: expiring.points,
      expired_score_time: expiring.at,
      before_expired_score: earnedPoints(member),
      score_rule_url: url('xcx/imgs/points-rules.png'),
    },
    ...(PROGRAMME_CITIES.includes(city) ? { is_city_rank: 1, rank_list: ranks, defalut_rank_info: ranks[0] } : { is_city_rank: 0 }),
    popup_url: url('xcx/imgs/points-popup.png'),
    advert: [
      { pic_url: url('xcx/imgs/points-banner-1.png'), path: '/pages/products/index' },
      { pic_url: url('xcx/imgs/points-banner-2.png'), path: '/pages/index/index' },
    ],
    score_type: RANGES.map(([name], score_type) => ({ score_type, name })),
    category_list: [{ category_id: '', name: '全部分类' }, ...categoriesOf(chain)],
  }
}

function categoriesOf({ goods }: CallContext['chain']) {
  const ids = new Set(POINTS_ITEMS.map(({ name }) => goods.byName(name)?.parent_id))
  return goods.categories.filter(({ category_id }) => ids.has(category_id)).map(({ category_id, name }) => ({ category_id, name }))
}

interface ListFields extends ViewFields {
  type: number | string
  score_type: number | string
  label_type: number | string
  category_id: string
  goods_name: string
  /** The level whose offers are wanted. 0: those of all levels, in a city without levels. */
  rank_id: number | string
}

function getItems({ type, score_type, label_type, category_id, goods_name, rank_id, ...fields }: ListFields, context: CallContext) {
  const member = context.requireMember()
  const viewer = viewerOf(context, fields)
  const [, from, to] = RANGES[Number(score_type)] ?? RANGES[0]
  const isListed = LABELS[Number(label_type)] ?? LABELS[0]
  const items = POINTS_ITEMS.filter(item => item.type === Number(type)
    && (!Number(rank_id) || (item.level ?? 0) <= Number(rank_id))
    && item.points >= from && item.points <= to
    && isListed(item)
    && item.name.includes(goods_name ?? '')
    && (!category_id || context.chain.goods.byName(item.name)?.parent_id === String(category_id)))
  return {
    goods_list: items.map(item => itemRecord(item, member, viewer)),
    user_total: POINTS_ITEMS.reduce((total, item) => total + countHeld(member, item, viewer), 0),
  }
}

/** The member's exchanges of an item that still count: neither given back nor, for a coupon, used. */
function heldOf({ exchanges, coupons }: Member, { id }: PointsItem) {
  return exchanges.filter(({ itemId, isGivenBack, couponId }) =>
    itemId === id && !isGivenBack && (!couponId || coupons.some(({ coupon_id }) => coupon_id === couponId)))
}

function countHeld(member: Member, item: PointsItem, { storeId }: Viewer) {
  return item.type === PointsItemType.Goods ? findPointsLine(member, item, storeId)?.num ?? 0 : heldOf(member, item).length
}

export function itemRecord(item: PointsItem, member: Member, viewer: Viewer) {
  const { id, name, points, cash, coupon, icon, price = 0, lack, isNew, desc } = item
  const goods = viewer.chain.goods.byName(name)
  return {
    items_id: id,
    name,
    score_num: points,
    other_price: cash.toFixed(2),
    is_lack: lack ?? (goods && !goods.stock ? 1 : 0),
    user_num: countHeld(member, item, viewer),
    ...(coupon
      ? {
          id,
          amount: coupon.amount,
          use_amount: coupon.from,
          coupon_type: String(coupon.type),
          week_tip: '兑换后7天内有效',
          use_time: '',
          coupon_note: '全场商品可用，特价商品除外',
          use_note: '1. 每张订单限用一张\n2. 优惠券兑换后不可退回积分',
          app_pathurl: '',
        }
      : {
          pic_url: goods ? goodsPicture(viewer.headers, goods) : fileUrl(viewer.headers, `xcx/category/${icon}.png`),
          desc: desc ?? '',
          retail_price: (goods?.retail ?? price).toFixed(2),
          is_new: isNew ? 1 : 0,
          is_new_online: 0,
        }),
  }
}

interface ItemFields extends ViewFields { items_id: number | string }

function findItem({ items_id }: ItemFields) {
  const item = POINTS_ITEMS.find(({ id }) => id === String(items_id))
  if (!item)
    throw new Refusal('兑换活动已结束')
  return item
}

function exchange(fields: ItemFields, context: CallContext) {
  const member = context.requireMember()
  const item = findItem(fields)
  const { type, level = 0, lack, points, coupon } = item
  if (level > member.rank)
    throw new Refusal(`${RANKS[level].rank_name}及以上才能兑换，快去升级吧`, LEVEL_TOO_LOW)
  if (lack)
    throw new Refusal('库存不足')
  if (member.score < points)
    throw new Refusal('积分不足')
  if (type === PointsItemType.Goods) {
    addForPoints(member, item, viewerOf(context, fields))
    return record(member, item, context)
  }
  if (heldOf(member, item).length >= item.most)
    throw new Refusal(`每人限兑${item.most}份`)
  if (!coupon)
    return record(member, item, context, { code: newBrandCode() })
  const given = newCoupon([item.name, coupon.type, coupon.amount, coupon.from], 7)
  member.coupons.push(given)
  record(member, item, context, { couponId: given.coupon_id })
}

function cancel({ quantity, ...fields }: ItemFields & { quantity: number }, context: CallContext) {
  const member = context.requireMember()
  const item = findItem(fields)
  if (item.type !== PointsItemType.Goods)
    throw new Refusal('兑换成功后不可取消')
  removeForPoints(member, item, viewerOf(context, fields), quantity)
  for (let piece = 0; piece < quantity; piece++)
    record(member, item, context, { isGivenBack: true })
}

function record(member: Member, { id, type, name, points }: PointsItem, { chain }: CallContext, more: Partial<Exchange> = {}) {
  const at = secondsOf(chain.clock.now())
  movePoints(member, more.isGivenBack ? points : -points, `${more.isGivenBack ? '取消兑换' : '兑换'}${name}`, at)
  member.exchanges.push({ itemId: id, type, name, points, isGivenBack: false, at, ...more })
}

function getExchanged(fields: ViewFields, context: CallContext) {
  const member = context.requireMember()
  const viewer = viewerOf(context, fields)
  const heldItems = (type: PointsItemType) => POINTS_ITEMS.filter(item => item.type === type && countHeld(member, item, viewer))
    .map(item => ({ ...itemRecord(item, member, viewer), exchange_num: countHeld(member, item, viewer) }))
  return {
    goods_list: heldItems(PointsItemType.Goods),
    coupon_list: heldItems(PointsItemType.Coupon),
    cross_goods_list: heldItems(PointsItemType.Code).map(row => ({
      ...row,
      codes: member.exchanges.filter(({ itemId }) => itemId === row.items_id).map(({ code }) => code).join('\n'),
    })),
  }
}

interface LogFields extends PageFields {
  /** 0: everything. */
  type: PointsItemType | 0
}

/** The newest first. */
function listExchanges({ type, ...page }: LogFields, { requireMember }: CallContext): ExchangeLog[] {
  const exchanges = requireMember().exchanges.filter(one => !type || one.type === type).reverse()
  return pageOf(exchanges, page).map(({ at, isGivenBack, name, points }) => ({
    created_time: isoMinute(new Date(at * 1000)),
    remark: isGivenBack ? '已取消，积分已退回' : '兑换成功',
    name,
    score_num: points,
    user_num: 1,
  }))
}
