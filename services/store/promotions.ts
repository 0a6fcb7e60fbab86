import type { CallContext, Calls } from '../core'
import type { Promotion } from '../data/promotions'
import type { Item } from './cart/item'
import type { ShelfFields } from './shelf'
import type { Viewer, ViewFields } from './viewer'
import { Refusal } from '../core'
import { LineType } from '../data/carts'
import { dayName, endOfDay } from '../data/days'
import { sum, toCents, toYuan } from '../data/money'
import { isExchange, PROMOTIONS } from '../data/promotions'
import { giftOffer, giftsOf } from './cart/gifts'
import { amountTowards, isReached, takingPart } from './cart/groups'
import { exchangeOffers } from './cart/records'
import { ringUp } from './cart/till'
import { goodsRecord } from './goods-record'
import { showShelf } from './shelf'
import { businessOf, viewerOf } from './viewer'

/** The pages that the cart's promotions lead to, with the goods that earn a promotion or are offered in it. */
export const promotionCalls: Calls = {
  'api/cart/promotion': getBundle,
  'api/exchangesale/exchange': getExchange,
  'api/exchangesale/collect': getGoodsForExchange,
  'api/freesale/index': getGoodsWithGifts,
}

/** The last day of a promotion that doesn't end today, in days from today. There is always a week left. */
const LAST_DAY = 6

function datesOf({ endsToday }: Promotion, { clock }: CallContext['chain']) {
  const now = clock.now()
  return { start_date: dayName(now, 0), end_date: dayName(now, endsToday ? 0 : LAST_DAY) }
}

const goodsOf = ({ goods = [] }: Promotion, { chain }: Viewer) => goods.flatMap(name => chain.goods.byName(name) ?? [])

/** What the cart still lacks for a promotion; empty if nothing. */
function describeMissing(promotion: Promotion, items: Item[]) {
  const { fromYuan, fromPieces, goods = [] } = promotion
  if (isReached(promotion, items))
    return ''
  const chosen = takingPart(promotion, items)
  if (fromYuan)
    return `还差${toYuan(toCents(fromYuan) - amountTowards(promotion, items))}元`
  if (fromPieces)
    return `还差${fromPieces - sum(chosen, ({ pieces }) => pieces)}件`
  return `还差${goods.filter(name => !chosen.some(item => item.goods.name === name)).join('、')}`
}

interface BundleFields extends ViewFields { item_id?: number | string, business_type?: number }

/** The goods that take part in a promotion, and how close the cart is to it. */
function getBundle({ item_id, business_type, ...fields }: BundleFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const promotion = PROMOTIONS.find(({ id }) => id === String(item_id))
  if (!promotion)
    throw new Refusal('活动已结束')
  const { items } = ringUp(viewer)
  return {
    label: {
      label_name: promotion.name,
      active_desc: promotion.desc,
      cart_desc: takingPart(promotion, items).length ? describeMissing(promotion, items) || `已享${promotion.desc}` : promotion.desc,
    },
    list: goodsOf(promotion, viewer)
      .filter(goods => !business_type || businessOf(goods, viewer) === business_type)
      .map(goods => ({ ...goodsRecord(goods, viewer), ...datesOf(promotion, context.chain) })),
  }
}

interface BillFields extends ViewFields { bill_id: number | string }

/** The answer for a promotion that is over: its bill is empty. */
const OVER = { bill: {}, list: [] }

function findBill({ bill_id }: BillFields, isMeant: (promotion: Promotion) => boolean) {
  return PROMOTIONS.find(promotion => isMeant(promotion) && promotion.id === String(bill_id))
}

function describeExchange(promotion: Promotion, viewer: Viewer, items: Item[]) {
  const { id, name, desc, choice = 1 } = promotion
  const { start_date, end_date } = datesOf(promotion, viewer.chain)
  return {
    bill: { bill_id: id, start_time: start_date, finish_time: end_date, is_standard: isReached(promotion, items), exchange_sale_goods: choice },
    label: {
      name,
      desc,
      detail: [
        `<p>每单最多换购<b>${choice}</b>款商品</p>`,
        '<p>换购商品数量有限，换完即止</p>',
        '<p>换购商品不与其他优惠同享</p>',
        '<p>订单取消或退款后不再满足条件的，换购商品需一并退回</p>',
      ],
    },
  }
}

/** The goods that a promotion offers at a lower price, once the cart has earned it. */
function getExchange(fields: BillFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const promotion = findBill(fields, isExchange)
  if (!promotion)
    return OVER
  const { items } = ringUp(viewer)
  const exchanged = items.filter(({ line }) => line.type === LineType.Exchange && line.billId === promotion.id)
  return { ...describeExchange(promotion, viewer, items), list: exchangeOffers(promotion, exchanged, items, viewer) }
}

/** The goods that customers have to buy to earn the lower prices of `getExchange`. */
function getGoodsForExchange(fields: BillFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const promotion = findBill(fields, isExchange)
  if (!promotion)
    return OVER
  return {
    ...describeExchange(promotion, viewer, ringUp(viewer).items),
    list: goodsOf(promotion, viewer).map(goods => goodsRecord(goods, viewer)),
  }
}

/** The goods that earn a gift. */
function getGoodsWithGifts({ sort_field, sort_type, ...fields }: BillFields & ShelfFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const promotion = findBill(fields, ({ gifts }) => Boolean(gifts))
  if (!promotion)
    return OVER
  const { id, activity, name, desc, gifts = {}, choice = 1, endsToday } = promotion
  const { items } = ringUp(viewer)
  const missing = describeMissing(promotion, items)
  const sorting = { sort_field: sort_field && String(Number(sort_field) || ''), sort_type, business_type: 0 }
  return {
    label: {
      detail: [
        `<p>${desc}</p>`,
        ...Object.keys(gifts).length > 1 ? [`<p>赠品任选<b>${choice}</b>款，可在购物车中更换</p>`, '<p>赠品数量有限，送完即止</p>', '<p>退货时赠品需一并退回</p>'] : [],
      ],
    },
    bill: {
      bill_id: id,
      end_time: endOfDay(context.chain.clock.now()) + (endsToday ? 0 : LAST_DAY) * 86_400,
      temp_type: activity,
      free_setting: 2,
      subtotal_amount: toYuan(amountTowards(promotion, items)),
      less_amount: missing ? `${missing}可得赠品` : '已可得赠品',
    },
    promotion_item_group_list: [{
      name: `以下赠品任选${choice}款`,
      list: giftsOf(promotion, viewer).map(gift => giftOffer(gift, viewer)),
    }],
    list: showShelf(goodsOf(promotion, viewer), sorting, viewer).list.map(goods => ({ ...goods, free_label: name })),
  }
}
