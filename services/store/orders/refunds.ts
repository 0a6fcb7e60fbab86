/*
 * Takes requests for refunds of received goods and reads them back. A request passes two checks,
 * first whether the order can be refunded at all and then whether each piece still can, and only
 * then is a refund added to the order. Progress is not stored here: it is derived from the refund
 * and the clock at each reading. What is left to return follows from the refunds already on the
 * order, so these must stay in the list even when finished.
 */
import type { RefundAddBody, RefundInfo, RefundInfoAnswer, RefundTab } from '../../../src/api/refund-records'
import type { CallContext, Calls } from '../../core'
import type { Order, OrderLine, Refund, ReturnedGoods } from '../../data/orders'
import type { PageFields, Plain } from '../../records'
import { OrderStatus } from '../../../src/constants/order'
import { Refusal } from '../../core'
import { LineType } from '../../data/carts'
import { sum, toYuan } from '../../data/money'
import { RefundProgress, refundStatus } from '../../data/order-progress'
import { amountOfLine, feesOf, newOrderId, orderTypeOf, secondsOf } from '../../data/orders'
import { pageOf } from '../../records'
import { requireOrder } from './change'
import { deliveryOf, goodsLine, statusName } from './record'
import { refundObstacle, surplusOf } from './refundable'

/** Returning received goods for a refund. */
export const refundCalls: Calls = {
  'api/refund/add': addRefund,
  'api/refund/lists': listRefunds,
  'apiv1/refund/info': getRefund,
}

/**
 * Doubles as the list of valid reasons: an id without an entry is refused. A refund stores the
 * text, not the id.
 */
const REASONS: Record<number, string> = {
  1: '订单取消失败，重新申请售后',
  2: '商品质量问题',
  3: '商品与预期不符/商品有错误',
  4: '配送速度太慢',
  5: '其他',
  6: '优惠券无法使用',
}

function addRefund({ goods, reason_id, refund_desc, refund_attachment = [], ...fields }: RefundAddBody, context: CallContext) {
  const order = requireOrder(fields, context)
  const now = context.chain.clock.now()
  const obstacle = refundObstacle(order, now)
  if (obstacle)
    throw new Refusal(obstacle)
  // Collected apart from the order, so a refusal at a later goods entry leaves the order
  // unchanged.
  const returned: ReturnedGoods[] = []
  for (const { goods_id, bill_id, quantity } of goods) {
    // Goods can be on several lines, so a line that this request already uses is skipped: two
    // entries for the same goods take two different lines. Each entry has to fit into one line; 2
    // pieces are refused if two lines have 1 each. An entry with a bill_id matches only lines
    // bought with points.
    const line = order.lines.find(one => one.goods_id === String(goods_id)
      && (!bill_id || one.type === LineType.Points)
      && !returned.some(({ line }) => line === one)
      && surplusOf(order, one, now).num >= quantity)
    // The search accepts any quantity up to what is left, which includes 0, negative numbers and
    // fractions, so those are turned down here.
    if (!line || !Number.isInteger(quantity) || quantity < 1)
      throw new Refusal('可退商品数量有变化，请重新选择')
    returned.push(returnPieces(order, line, quantity, now))
  }
  if (!returned.length || !REASONS[reason_id])
    throw new Refusal('请选择需要售后的商品')
  // Compares with the ordered quantities, not with what is left. Three pieces returned as 1 and
  // then 2 never count as whole, so the fee comes back only if everything is returned in one
  // request.
  const isWhole = returned.length === order.lines.length && returned.every(({ line, num }) => num === line.num)
  order.refunds.push({
    refund_id: newOrderId(),
    created: secondsOf(now),
    goods: returned,
    feeCents: isWhole ? feesOf(order) : 0,
    feeByCards: isWhole ? order.feeCardOff : 0,
    reason: REASONS[reason_id],
    desc: refund_desc,
    proofs: refund_attachment,
    isWhole,
  })
}

/** What some pieces of a line bring back. The last ones bring all that is left, so that rounding loses nothing. */
function returnPieces(order: Order, line: OrderLine, num: number, now: Date): ReturnedGoods {
  const surplus = surplusOf(order, line, now)
  // After 1 of 3 pieces for 1000 cents brought 333, the remaining 2 bring 667 here, where the
  // share below would give just 666.
  if (num === surplus.num)
    return { line, ...surplus }
  // Rounds down per piece before multiplying, so the parts never exceed the whole and a remainder
  // is left for the last return.
  const share = (whole: number) => Math.floor(whole / line.num) * num
  return { line, num, cents: share(amountOfLine(line)), byCards: share(line.cardOff), points: share(line.points) }
}

const isOpen = (refund: Refund, now: Date) => [RefundProgress.AskedFor, RefundProgress.Agreed].includes(refundStatus(refund, now))

function listRefunds({ status_select, ...page }: { status_select: RefundTab } & PageFields, context: CallContext) {
  const now = context.chain.clock.now()
  // Any tab other than 'refund_ing' gets the finished refunds, paid back or refused. Reversing
  // first matters for refunds of the same second: the sort is stable, so the one added later stays
  // ahead.
  const refunds = context.requireMember().orders.flatMap(order => order.refunds.map(refund => ({ order, refund }))).filter(({ refund }) => isOpen(refund, now) === (status_select === 'refund_ing')).reverse().sort((one, other) => other.refund.created - one.refund.created)
  return pageOf(refunds, page).map(({ order, refund }) => refundRecord(order, refund, context))
}

/** Returns all refunds of an order: first the requested one or else the newest, then the others. */
function getRefund({ refund_id, ...fields }: { order_id: string, refund_id?: string }, context: CallContext): Plain<RefundInfoAnswer> {
  const order = requireOrder(fields, context)
  // Copied first, because reverse works in place and would turn round the order's own list.
  const newest = [...order.refunds].reverse()
  // An empty, missing or unknown id falls back to the newest refund instead of failing.
  const wanted = newest.find(one => one.refund_id === String(refund_id)) ?? newest[0]
  if (!wanted)
    throw new Refusal('该订单没有售后记录')
  return {
    data: [wanted, ...newest.filter(one => one !== wanted)].map(refund => refundRecord(order, refund, context)),
    store: { mobile: context.chain.stores.byId(order.storeId)?.mobile },
  }
}

function statusOfOrder({ isWhole }: Refund, progress: RefundProgress, isCanceled: boolean) {
  // The outcome is checked first, so a finished refund shows its result even on a cancelled order.
  // While it is open, a cancelled order shows as being paid back, and any other as a request for
  // all or part of the goods.
  if (progress === RefundProgress.Refused)
    return OrderStatus.REFUND_REQUEST_FAILED
  if (progress === RefundProgress.PaidBack)
    return OrderStatus.REFUND_COMPLETED
  if (isCanceled)
    return OrderStatus.REFUND_PROCESSING
  return isWhole ? OrderStatus.REFUND_REQUEST : OrderStatus.PARTIAL_REFUND_REQUEST
}

/**
 * A full Record, so a progress value added without a name fails the type check.
 */
const PROGRESS_NAMES: Record<RefundProgress, string> = {
  [RefundProgress.AskedFor]: '门店确认中',
  [RefundProgress.Agreed]: '退款中',
  [RefundProgress.PaidBack]: '退款完成',
  [RefundProgress.Refused]: '退款失败',
}

function refundRecord(order: Order, refund: Refund, context: CallContext): Plain<RefundInfo> {
  const { chain } = context
  const store = chain.stores.byId(order.storeId)
  const progress = refundStatus(refund, chain.clock.now())
  const code = statusOfOrder(refund, progress, Boolean(order.canceled))
  // The goods line tells what was returned over all refunds, so its three refund fields are
  // overwritten with those of this refund. For a line returned as 1 and then 2, the second refund
  // has to say 2, not 3. The fee is part of the total only, so the lines can add up to less.
  return {
    order_id: order.order_id,
    order_type: orderTypeOf(order),
    type: order.kind,
    code: order.code,
    store: { name: store?.name ?? '', mobile: store?.mobile },
    delivery_type_name: deliveryOf(order).name,
    status: { code, name: statusName(code, order), created_time: order.created, tip: refund.reason },
    refund_list: refund.goods.map(({ line, num, cents, points }) => ({
      ...goodsLine(line, order, context),
      refund_quantity: num,
      refund_amount: toYuan(cents),
      score_num: points,
    })),
    refund: {
      refund_id: refund.refund_id,
      order_id: order.order_id,
      status: progress,
      reason: refund.reason,
      refund_desc: refund.desc,
      refund_amount_total: toYuan(sum(refund.goods, ({ cents }) => cents) + refund.feeCents),
      refund_score_num: sum(refund.goods, ({ points }) => points),
      is_refund_diff: 0,
      store_memo: refund.refusal ?? '',
      created_time: refund.created,
    },
    refund_id: refund.refund_id,
    refund_code: `TK${refund.refund_id}`,
    status_name: PROGRESS_NAMES[progress],
    attachment_list: refund.proofs,
  }
}
