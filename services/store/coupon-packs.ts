import type { CouponPack, CouponPackOrder, CouponPackOrderCheck } from '../../src/api/coupon-packs'
import type { CallContext, Calls } from '../core'
import type { PackOffer } from '../data/coupon-packs'
import { OrderKind } from '../../src/constants/order'
import { fileUrl, Refusal } from '../core'
import { movePoints } from '../data/accounts'
import { boughtBy, findPack, leftFor, PACKS, payAndDeliver, stockOf } from '../data/coupon-packs'
import { toCents } from '../data/money'
import { newOrder, secondsOf } from '../data/orders'

/** Packs of coupons for money, points or both. */
export const couponPackCalls: Calls = {
  'api/specialcouponpackage/index': ({ store_id }: StoreFields, context) =>
    context.chain.stores.byId(store_id) ? PACKS.map(pack => packRecord(pack, store_id, context)) : [],
  'api/specialcouponpackage/detail': ({ store_id, special_coupon_package_id }: PackFields, context) => packRecord(requirePack(special_coupon_package_id), store_id, context),
  'api/vmorder/check': checkOrder,
  'api/vmorder/add': addOrder,
}

interface StoreFields { store_id: string }
interface PackFields extends StoreFields { special_coupon_package_id: string }
interface OrderFields extends PackFields { quantity: number }

function requirePack(id: string) {
  const pack = findPack(id)
  if (!pack)
    throw new Refusal('券包不存在')
  return pack
}

function packRecord(pack: PackOffer, storeId: string, { chain, headers, member }: CallContext): CouponPack {
  const { id, name, price, points, saves, limit, phase, rows } = pack
  const store = chain.stores.byId(storeId)
  const stock = stockOf(pack, chain.members.all)
  const url = (path: string) => fileUrl(headers, path)
  return {
    special_coupon_package_id: id,
    name,
    img: url(pack.picture),
    img_banner: [url(pack.picture)],
    status: phase || !stock ? 0 : 1,
    status_name: phase === 'over' ? '已结束' : phase ? '未开始' : stock ? '热卖中' : '已售罄',
    is_start: phase !== 'not begun',
    is_end: phase === 'over',
    price: price ? price.toFixed(2) : '',
    score: points,
    discount_amount: saves,
    quantity_less: String(stock),
    user_less_quantity: leftFor(pack, member, chain.members.all),
    user_used_quantity: member ? boughtBy(member, pack) : 0,
    limit_number: limit,
    suitable_store_count: chain.stores.all.filter(({ cityId }) => cityId === store?.cityId).length,
    suitable_store: store && { store_id: store.store_id, store_avatar: url('xcx/store/front.png'), name: store.name, address: store.address },
    content_img: [],
    img_process: url('xcx/coupon/packs/process.png'),
    content: [`券包内含：${rows.map(([coupon]) => coupon).join('、')}`, '购买后30天内有效，限即时送订单使用', '支付后无法退款'].join('\n'),
  }
}

/** What an order of so many packs costs; refuses what can't be bought. */
function price({ quantity, special_coupon_package_id, store_id }: OrderFields, { chain, requireMember }: CallContext) {
  const member = requireMember()
  const pack = requirePack(special_coupon_package_id)
  const store = chain.stores.byId(store_id)
  const pieces = Number(quantity)
  if (!store)
    throw new Refusal('门店不存在')
  if (pack.phase)
    throw new Refusal(pack.phase === 'over' ? '活动已结束' : '活动未开始')
  if (!Number.isInteger(pieces) || pieces < 1)
    throw new Refusal('购买数量有误')
  if (pieces > stockOf(pack, chain.members.all))
    throw new Refusal('库存不足')
  if (pieces > leftFor(pack, member, chain.members.all))
    throw new Refusal('已达到限购数量')
  const points = pack.points * pieces
  if (points > member.score)
    throw new Refusal('积分不足')
  return { member, pack, store, pieces, points, cents: toCents(pack.price) * pieces }
}

function checkOrder(fields: OrderFields, context: CallContext): CouponPackOrderCheck {
  const { pack, store, pieces, points, cents } = price(fields, context)
  return {
    store: { store_id: store.store_id, name: store.name, mobile: store.mobile },
    special_coupon_package: { special_coupon_package_id: pack.id, name: pack.name, quantity: pieces },
    total_price: (cents / 100).toFixed(2),
    total_score: points,
  }
}

/** Takes the points at once. An order that costs no money is paid with that. */
function addOrder(fields: OrderFields, context: CallContext): CouponPackOrder {
  const { member, pack, store, pieces, points, cents } = price(fields, context)
  const now = context.chain.clock.now()
  const order = newOrder({
    created: secondsOf(now),
    storeId: store.store_id,
    kind: OrderKind.PRE_SALE_PROJECT,
    way: 'at once',
    contact: { consignee: member.name, mobile: member.mobile },
    scoreMobile: member.mobile,
    pack: { id: pack.id, name: pack.name, points, quantity: pieces },
    taken: { coupons: [], cards: new Map(), points, tastes: 0 },
    amount: cents,
  })
  member.orders.push(order)
  movePoints(member, -points, `购买${pack.name}`, secondsOf(now))
  if (!cents)
    payAndDeliver(member, order, now)
  return { vm_order_id: order.order_id, real_amount: (cents / 100).toFixed(2) }
}
