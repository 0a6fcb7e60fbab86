/*
 * Lets a member add goods to a paid order during a short window. The order's `deadline`, in
 * seconds, holds the state: `startAppend` sets it, `getAppend` looks for an open order whose
 * deadline is still ahead, and `endAppend` requires one before it lets packing resume.
 */
import type { CallContext, Calls } from '../core'
import { Refusal } from '../core'
import { canAppend, openOrdersOf, resumePacking } from '../data/order-progress'
import { findOrder, secondsOf } from '../data/orders'
import { goodsRecord } from './goods-record'
import { viewerOf } from './viewer'

/**
 * In seconds, like `deadline`: a window opened at 1000 ends at 1600.
 */
const WINDOW = 600

/** Adding goods to an order that is already paid, for ten minutes. */
export const appendOrderCalls: Calls = {
  'api/order/addorder': startAppend,
  'apiv1/cart/addordergoods': getAppend,
  'api/order/canceladdorder': endAppend,
}

interface StartFields { order_id: string, advance_time: string, is_sync: boolean }

function startAppend({ order_id, advance_time, is_sync }: StartFields, { chain, requireMember }: CallContext) {
  const order = findOrder(requireMember(), order_id)
  const now = chain.clock.now()
  if (!order || !canAppend(order, now))
    throw new Refusal('当前订单不支持追加')
  // `is_sync` skips the comparison of times. The separate errno sets this refusal apart from the
  // others.
  if (!is_sync && advance_time !== order.advance_time)
    throw new Refusal('当前选择的配送时间与上一单不一致', '20260901')
  order.deadline = secondsOf(now) + WINDOW
}

function getAppend(_: object, context: CallContext) {
  const member = context.requireMember()
  const now = context.chain.clock.now()
  const order = openOrdersOf(member, now).find(({ deadline }) => deadline > secondsOf(now))
  if (!order)
    return { deadline: 0, goods: [], advance_time: '' }
  // A cart line whose goods can't be found is left out.
  const goods = member.cart.flatMap((line) => {
    const found = context.chain.goods.byId(line.goods_id)
    return found ? [goodsRecord(found, viewerOf(context, line))] : []
  })
  return { deadline: order.deadline, goods, advance_time: order.advance_time }
}

function endAppend({ order_id }: { order_id: string }, { chain, requireMember }: CallContext) {
  const order = findOrder(requireMember(), order_id)
  // Catches an unknown order as well as one whose deadline is unset or 0.
  if (!order?.deadline)
    throw new Refusal('订单不在追加状态')
  resumePacking(order, chain.clock.now())
}
