/*
 * Attaches till purchases to a member and builds their detail record. A purchase waits in the
 * chain's shared list until a receipt is entered; binding moves that same object into the member's
 * orders, where the detail call finds it and hands it to inStoreRecord. The record draws on the
 * order's till data for payments and on the catalogue for goods.
 */
import type { InStoreOrder } from '../../../src/api/in-store-records'
import type { CallContext, Calls } from '../../core'
import type { Order } from '../../data/orders'
import type { Plain } from '../../records'
import { Refusal } from '../../core'
import { sum, toYuan } from '../../data/money'
import { amountOfLine } from '../../data/orders'
import { goodsPicture } from '../goods-record'
import { commonRecord } from './record'
import { returnedOf } from './refundable'

/** Purchases at a store's till. */
export const inStoreCalls: Calls = {
  'api/order/bindorder': bindPurchase,
}

/** Adds a purchase to the customer's orders, by the code on its receipt. It can't be added twice. */
function bindPurchase({ flow_no, terminal_id }: { flow_no: string, terminal_id: string }, { chain, requireMember }: CallContext) {
  const member = requireMember()
  // Both the receipt number and the terminal must match. The request values are turned into
  // strings because the strict comparison would fail on numbers.
  const at = chain.purchases.findIndex(({ till }) => till?.flowNo === String(flow_no) && till.terminal === String(terminal_id))
  // Removing and adding happen in one step, so a purchase is never in both lists and a second
  // member can't find it.
  if (at >= 0)
    return void member.orders.push(...chain.purchases.splice(at, 1))
  // A customer who enters a receipt again already has the purchase, so the call succeeds without
  // changing anything.
  if (!member.orders.some(({ till }) => till?.flowNo === String(flow_no)))
    throw new Refusal('未找到该笔消费，或已被其他会员绑定')
}

export function inStoreRecord(order: Order, context: CallContext): Plain<InStoreOrder> {
  const { chain, headers } = context
  const member = context.requireMember()
  const now = chain.clock.now()
  const store = chain.stores.byId(order.storeId)
  // The common goods list and store are dropped because this record supplies both in a shape of
  // its own.
  const { goods_list: _, store: __, ...common } = commonRecord(order, context)
  const payments = order.till?.payments ?? []
  const total = sum(order.lines, ({ full }) => full)
  const real = sum(order.lines, amountOfLine)
  // The discount is full price minus what was paid: 10000 and 8850 cents give 11.50 yuan. Members
  // with a rank earn a point per whole yuan paid, here 88; without a rank, the account is blank
  // and the score 0. is_more is set when more than one payment carries a remaining balance.
  return {
    ...common,
    code: order.code,
    created_time: order.created,
    store: {
      store_id: order.storeId,
      name: store?.name ?? '',
      address: store?.address ?? '',
      mobile: store?.mobile,
      longitude: String(store?.longitude ?? ''),
      latitude: String(store?.latitude ?? ''),
    },
    goods_list: order.lines.flatMap((line) => {
      const goods = chain.goods.byId(line.goods_id)
      // Goods that are gone from the catalogue are left out of the list, but their lines still
      // count in the totals above.
      if (!goods)
        return []
      // The current price is an average per piece, rounded to the cent: 1000 cents for 3 pieces
      // shows 3.33, while real_amt keeps the exact 10.00.
      return [{
        goods_name: goods.name,
        goods_id: goods.goods_id,
        h6_uuid: goods.h6_uuid,
        code: goods.code,
        code2: '',
        count: line.num,
        original_price: goods.retail.toFixed(2),
        current_price: toYuan(Math.round(amountOfLine(line) / line.num)),
        real_amt: toYuan(amountOfLine(line)),
        discount_price: toYuan(line.promotionOff),
        discount_amount: toYuan(line.promotionOff),
        refund_count: returnedOf(order, line, now).num,
        pic_url: goodsPicture(headers, goods),
      }]
    }),
    total_goods_amount: toYuan(total),
    total_amount: toYuan(total),
    total_discount_amount: toYuan(total - real),
    real_amount: toYuan(real),
    new_pay_list: {
      pay_list: payments.map(({ name, cents, left }) => ({ pay_type: name, money: toYuan(cents), ...(left !== undefined && { card_money: toYuan(left) }) })),
      is_more: payments.filter(({ left }) => left !== undefined).length > 1 ? 1 : 0,
    },
    terminal_id: order.till?.terminal,
    pay_code: order.till?.flowNo,
    user: { cardnum: member.mobile },
    account_id: member.rank ? String(member.member_id) : '',
    score: member.rank ? Math.floor(real / 100) : 0,
    current_score: member.rank ? member.score : null,
    bank_cardname: '',
    pay_tranid: `HLPAY${order.order_id}`,
    operator_name: '小周',
    operator_id: '1024',
  }
}
