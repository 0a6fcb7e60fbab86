import type { OrderSettlement, SettlementLine } from '../../../src/api/settlement'
import type { CallContext } from '../../core'
import type { Plain } from '../../records'
import type { Viewer } from '../viewer'
import type { Item } from './item'
import type { Package } from './packages'
import type { Till } from './till'
import type { CheckFields } from './view'
import { BAGS } from '../../data/bags'
import { Business } from '../../data/goods'
import { sum, toYuan } from '../../data/money'
import { findOrder } from '../../data/orders'
import { periodsOf } from '../../data/periods'
import { metresBetween } from '../../data/places'
import { viewerOf } from '../viewer'
import { amountOf } from './item'
import { packagesOf } from './packages'
import { paymentRecords } from './payment-record'
import { giftLines, lineRecord } from './records'
import { placeOf } from './view'

const HEAVY = 15_000

type Changes = 'tips_goods_list' | 'tips_quantity_list' | 'tips_express_list' | 'tips_hour_list'

export function settlementRecord(till: Till, fields: CheckFields, context: CallContext): Omit<Plain<OrderSettlement>, Changes> {
  const { chain } = context
  const member = context.requireMember()
  const viewer = viewerOf(context, fields)
  const now = chain.clock.now()
  const store = chain.stores.byId(viewer.storeId) ?? chain.stores.all[0]
  const place = placeOf(fields)
  const { delivery_type_list, ...storeFields } = chain.stores.record(store, place ?? store)
  const address = member.addresses.find(({ address_id }) => address_id === fields.address_id)
  const device = placeOf({ ...fields, latitude: fields.locate_latitude, longitude: fields.locate_longitude })
  const periods = periodsOf(store, viewer.mode, now)

  return {
    goods: goodsRecordOf(till, viewer, fields),
    store: { ...storeFields, delivery_type_list },
    ...(address && { address }),
    loc_addr_distance: device && place ? metresBetween(device, place) : 0,
    delivery_default: { delivery_type: viewer.mode },
    store_period: periods[0].period,
    store_period_all: periods.filter(({ period }) => period.length),
    deliver_time: [{ code: 1 }],
    take_info: { consignee: member.name, mobile: member.mobile },
    take_store: { store_name: store.name, store_address: store.address, mobile: store.mobile },
    score_mobile: member.scoreMobile || member.mobile,
    bag_fee_tip: { is_show: 0, img_url: '', tip: '购物袋按需选购，减少浪费' },
    lack_type_list: [
      { lack_type: 1, name: '缺货时与我联系' },
      { lack_type: 2, name: '其他商品继续配送，缺货退款' },
      { lack_type: 3, name: '有缺货就取消订单' },
    ],
    memo_list: { lastest: member.memos, default: ['放在门口', '到了请打电话', '不要按门铃', '水果请选熟一点的'] },
    // What expires today can't be ordered for tomorrow.
    unable_pre_list: till.bought.filter(({ goods }) => goods.endsIn === 0).map(item => toLine(item, viewer)),
  }
}

function toLine(item: Item, viewer: Viewer): Plain<SettlementLine> {
  const { line, pieces, surcharge, offer } = item
  return {
    ...lineRecord(item, viewer),
    source_goods_id: line.goods_id,
    quantity: pieces,
    cart_num: pieces,
    real_amount: toYuan(amountOf(item) + surcharge * pieces),
    ...(offer?.points && { total_score_num: offer.points * pieces }),
  }
}

/** The price without promotions, because the app shows their discount in a row of its own. */
const fullPriceOf = (items: Item[]) => toYuan(sum(items, ({ retail, pieces }) => retail * pieces))

function goodsRecordOf(till: Till, viewer: Viewer, { add_order_id }: CheckFields): Plain<OrderSettlement['goods']> {
  const { bought, grams, hourFee, parcelFee, fee, preparation, couponOff, cardOff, promotionOff, pointsOff, bag } = till
  const { member } = viewer
  const instant = bought.filter(({ line }) => line.business === Business.Instant)
  const parcels = bought.filter(({ line }) => line.business === Business.Nationwide)
  const packages = packagesOf(bought.filter(({ line }) => line.business === Business.PreSale), viewer)
  const deliver_fee = toYuan(hourFee?.cost ?? 0)
  const openOrder = member && findOrder(member, add_order_id)

  return {
    hour: {
      list: [...instant.map(item => toLine(item, viewer)), ...giftLines(till, viewer).filter(({ is_lack }) => !is_lack).map(line => ({ ...line, quantity: line.cart_num, real_amount: '0.00' }))],
      total_goods_amount: fullPriceOf(instant),
    },
    ...packageGroup('book_self', packages.filter(({ isCollected }) => isCollected), viewer),
    ...packageGroup('book_express_and_city', packages.filter(({ isCollected }) => !isCollected), viewer),
    ...(parcels.length && {
      nationwide: {
        bill: [{ list: parcels.map(item => toLine(item, viewer)), delivery_type_name: '快递', supplier_id: 1 }],
        total_goods_amount: fullPriceOf(parcels),
        delivery_time_limit_desc: '预计48小时内发货',
        deliver_fee: toYuan(parcelFee.cost),
        delivery_rule_first_fee: toYuan(parcelFee.full),
        delivery_rule_free_amount: parcelFee.freeFrom / 100,
        delivery_note: parcelFee.note,
      },
    }),

    total_goods_amount: toYuan(till.goodsAmount),
    other_fee: [
      { name: 'deliver_fee', tip: '配送费', amount: deliver_fee },
      { name: 'bag_fee', tip: '包装费', amount: toYuan(bag.cents) },
      { name: 'process_fee', tip: '加工费', amount: toYuan(preparation) },
    ],
    discount_fee: [{ amount: toYuan(couponOff) }, { amount: toYuan(cardOff) }],
    total_amount: toYuan(till.goodsAmount + preparation + fee + bag.cents),
    real_amount: toYuan(till.toPay),
    discount_amount: toYuan(promotionOff + pointsOff + couponOff),
    discount_promotion_amount: toYuan(promotionOff),
    discount_score_amount: toYuan(pointsOff),
    total_score_num: till.points,
    distance: till.metres,
    weight: grams / 1000,
    distance_fee: 0,
    weight_fee: 0,
    time_fee: 0,
    delay_minute: 0,
    deliver_fee: {
      deliver_fee,
      delivery_plan_id: hourFee?.full ? 1 : 0,
      free_deliver_fee: toYuan(hourFee?.full ?? 0),
      tip_free: '免配送费',
      delivery_free_amount: (hourFee?.freeFrom ?? 0) / 100,
      note: hourFee?.note,
      detail: hourFee?.detail,
      discount: hourFee?.discount,
      coupon: hourFee?.coupon,
    },

    ...paymentRecords(till, viewer),
    shopping: instant.length ? BAGS.map(({ id, title, cents, points, label }) => ({ id, title, price: toYuan(cents), integral: String(points), label })) : [],
    shopping_bag_checked: bag.id,
    score_bag_checked: bag.points ? 1 : 0,
    score_user: member?.score ?? 0,
    score_user_unvalid: 0,
    ...(openOrder && { add_order_data: { advance_time: openOrder.advance_time } }),
    is_self_delivery: grams > HEAVY ? 1 : 0,
    weight_tip: grams > HEAVY ? `商品共${grams / 1000}公斤，骑手只能送到楼下，请您搭把手` : '',
  }
}

function packageGroup(name: 'book_self' | 'book_express_and_city', packages: Package[], viewer: Viewer) {
  if (!packages.length)
    return {}
  const bill = packages.map(({ items, kind, name, time }) => ({
    list: items.map(item => toLine(item, viewer)),
    delivery_type_name: name,
    delivery_at_name: time,
    book_delivery_type: kind,
  }))
  return { [name]: { bill, total_goods_amount: fullPriceOf(packages.flatMap(({ items }) => items)) } }
}
