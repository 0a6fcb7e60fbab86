import type { CallContext, Calls } from '../core'
import type { KeptGoodsOpinion } from '../data/evaluations'
import type { Goods } from '../data/goods'
import type { TestOffer } from '../data/offers'
import type { PageFields } from '../records'
import type { Viewer, ViewFields } from './viewer'
import { fileUrl, Refusal } from '../core'
import { countPieces, linesOf, LineType } from '../data/carts'
import { endOfDay } from '../data/days'
import { ReviewStatus } from '../data/evaluations'
import { TEST_OFFERS } from '../data/offers'
import { isUnderWay } from '../data/order-progress'
import { Activity, PROMOTIONS } from '../data/promotions'
import { RANKS } from '../data/ranks'
import { deadlineOf, portionsLeft, returnOf } from '../data/taste-tests'
import { pageOf } from '../records'
import { goodsPicture, goodsRecord, propertiesOf } from './goods-record'
import { isSold, viewerOf } from './viewer'

export const tasteTestCalls: Calls = {
  'api/tryactivity/index': getZone,
  'api/tryactivity/goodslist': listGoods,
  'api/tryactivity/goodsdetail': getDetail,
  'api/tryactivity/mytrylist': listTests,
}

const TEST = PROMOTIONS.find(({ activity }) => activity === Activity.TasteTest)!
const DAY = 86_400

const isTested = ({ name }: Goods) => Object.hasOwn(TEST_OFFERS, name)

function getZone(fields: ViewFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  return {
    show_blocks: ['try', 'new_sold', 'first_sale'],
    main_goods: testsFor(viewer).slice(0, 4).map(goods => ({ ...testRecord(goods, viewer), main_img: goodsPicture(context.headers, goods) })),
    try_amount_list: ['9.90', '6.90', '39.90', '0.00', '7.50', '11.90'],
    not_evaluation_num: context.member ? testsOf(context).filter(({ status_tip }) => status_tip === '待评价').length : 0,
  }
}

interface ListFields extends ViewFields, PageFields { type: 'try' | 'new_sold' | 'first_sale' | 'over_try', pass_h6_uuid?: string }

/** An empty page comes as an empty record, not as an empty list. */
function listGoods({ type, page, count, pass_h6_uuid, ...fields }: ListFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const { all } = context.chain.goods
  const lists = {
    try: () => testsFor(viewer).filter(({ h6_uuid }) => String(h6_uuid) !== pass_h6_uuid).map(goods => testRecord(goods, viewer)),
    new_sold: () => all.filter(goods => goods.isNew && goods.stock && isSold(goods, viewer)).map(goods => goodsRecord(goods, viewer)),
    first_sale: () => all.filter(goods => goods.labels?.first_sale || goods.takesCoupon).map(goods => goodsRecord(goods, viewer)),
    over_try: () => all.filter(({ goods_id }) => evaluatedBy(context).has(goods_id)).map(goods => goodsRecord(goods, viewer)),
  }
  const found: object[] = lists[type]()
  // Without a `count`, all goods are wanted.
  const rows = pageOf(found, { page, count: count ?? found.length })
  return rows.length ? rows : {}
}

/** The goods that the customer can test: those that they have already evaluated are not offered again. */
function testsFor(viewer: Viewer) {
  const done = evaluatedBy(viewer)
  return Object.keys(TEST_OFFERS).flatMap(name => viewer.chain.goods.byName(name) ?? []).filter(goods => isSold(goods, viewer) && !done.has(goods.goods_id))
}

function evaluatedBy({ chain, member }: Pick<CallContext, 'chain' | 'member'>) {
  const opinions = member ? chain.evaluations.writtenBy(member.uid).flatMap(({ goods }) => goods) : []
  return new Set(opinions.filter(opinion => opinion.is_try_activity_goods).map(({ goods_id }) => goods_id))
}

const endOf = ({ endsIn }: TestOffer, { chain }: Viewer) => endOfDay(chain.clock.now()) + endsIn * DAY

function testRecord(goods: Goods, viewer: Viewer) {
  const { chain } = viewer
  const offer = TEST_OFFERS[goods.name]
  const left = portionsLeft(offer, goods.goods_id, chain)
  const reviews = chain.reviews.ofGoods(goods)
  const goodShare = reviews.length ? reviews.filter(({ isGood }) => isGood).length / reviews.length : 0
  return {
    ...goodsRecord(goods, viewer),
    retail_price: offer.price.toFixed(2),
    market_price: goods.retail.toFixed(2),
    promotion_price: undefined,
    promotion_label: [],
    is_lack: 0,
    quantity: left,
    is_sold_empty: left ? 0 : 1,
    is_new_online: goods.isNew ? 1 : 0,
    try_activity_id: TEST.id,
    try_activity: { try_activity_id: TEST.id, end_time: endOf(offer, viewer) },
    evaluation_data: { all_evaluation: reviews.length, positive_evaluation_rate: `${(goodShare * 100).toFixed(1)}%` },
    tag: goods.labels?.tag ?? [],
  }
}

function getDetail({ h6_uuid, ...fields }: ViewFields & { h6_uuid: number }, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const goods = context.chain.goods.byUuid(h6_uuid)
  if (!goods || !isTested(goods))
    throw new Refusal('测评活动已结束')
  const offer = TEST_OFFERS[goods.name]
  const record = testRecord(goods, viewer)
  const lines = linesOf(context.member?.cart ?? [], viewer.storeId, goods.goods_id)
  return {
    ...record,
    end_time: endOf(offer, viewer),
    return_tip: `收货后7天内写下测评，返还试吃金¥${offer.price}`,
    button_tip: offer.isAhead ? '活动即将开始' : '',
    can_add_cart: !offer.isAhead && record.quantity > 0,
    try_quantity: offer.pieces,
    try_cart_quantity: countPieces(lines.filter(({ type }) => type === LineType.Test)),
    try_activity_order_limit: TEST.choice,
    property_list: propertiesOf(goods),
    activity_detail_rule_url: fileUrl(context.headers, 'xcx/rules/taste-test.png'),
    try_rule_url: fileUrl(context.headers, 'qorapp/imgs/taste-test/rules.png'),
  }
}

/** How many portions may wait for the customer's evaluation at a time. */
const MOST_UNWRITTEN = 3

/** Refuses a portion to a member who may not have it. Some reasons have their own `errno`, to which the app reacts. */
export function checkTaster(goods: Goods, quantity: number, { chain, member }: Viewer) {
  const offer = TEST_OFFERS[goods.name]
  if (!member || !offer)
    return
  const { level = 0, isAhead } = offer
  if (isAhead)
    throw new Refusal('活动即将开始')
  if (level && !member.rank)
    throw new Refusal('该商品为会员专享', '20260506')
  if (level > member.rank)
    throw new Refusal(`${RANKS[level].rank_name}及以上可参与测评`, '202605062')
  if (testsOf({ chain, member }).filter(({ status_tip }) => status_tip === '待评价').length >= MOST_UNWRITTEN)
    throw new Refusal(`您有${MOST_UNWRITTEN}份测评还没有评价，评价后再来参与吧`, '202605061')
  if (quantity > portionsLeft(offer, goods.goods_id, chain))
    throw new Refusal('测评名额已抢光')
}

const STATUS_TIPS = { [ReviewStatus.UnderReview]: '确认中', [ReviewStatus.Passed]: '试吃金已入账', [ReviewStatus.Refused]: '未通过' }

interface TasteTest { order_id: string, goods_id: string, status_tip: string, last_evaluation_time?: number, evaluation_reply?: string }

/** The member's tests: first those still to be delivered, then those to evaluate, then the evaluated ones. */
function testsOf({ chain, member }: Pick<CallContext, 'chain' | 'member'>): TasteTest[] {
  if (!member)
    return []
  const now = chain.clock.now()
  const ordered = member.orders.filter(order => isUnderWay(order, now)).flatMap(({ order_id, lines }) =>
    lines.filter(({ type }) => type === LineType.Test).map(({ goods_id }) => ({ order_id, goods_id, status_tip: '待完成' })))
  const received = chain.evaluations.pendingOf(member.uid).flatMap(order => order.goods.filter(({ isForTrying }) => isForTrying).map(({ goods_id }) => {
    const deadline = deadlineOf(order)
    return { order_id: order.order_id, goods_id, status_tip: deadline > now.getTime() ? '待评价' : '超时', last_evaluation_time: Math.floor(deadline / 1000) }
  }))
  const written = chain.evaluations.writtenBy(member.uid).flatMap(({ order, goods }) => goods
    .filter((opinion: KeptGoodsOpinion) => opinion.is_try_activity_goods)
    .map(({ goods_id, status, reply }) => ({ order_id: order?.order_id ?? '', goods_id, status_tip: STATUS_TIPS[status], evaluation_reply: reply })))
  return [...ordered, ...received, ...written]
}

const TABS: Record<string, string[]> = {
  wait_evaluation: ['待评价'],
  confirm: ['确认中'],
  payed: ['试吃金已入账'],
  fail: ['未通过', '超时'],
}

function listTests({ type, ...page }: { type: string } & PageFields, context: CallContext) {
  const { chain, headers } = context
  const tests = testsOf({ chain, member: context.requireMember() })
  const ofTab = (tab: string) => tests.filter(({ status_tip }) => TABS[tab]?.includes(status_tip) ?? true)
  return {
    list: pageOf(ofTab(type), page).map(({ goods_id, ...test }) => {
      const goods = chain.goods.byId(goods_id)
      return { evaluation_reply: '', last_evaluation_time: 0, ...test, goods_name: goods?.name ?? '', pic_url: goods ? goodsPicture(headers, goods) : '', real_amount: returnOf(goods_id, chain).toFixed(2) }
    }),
    type_totals: Object.fromEntries(Object.keys(TABS).map(tab => [tab, ofTab(tab).length])),
  }
}
