import { randomInt } from 'node:crypto'
import { PayErrno, PayStatus } from '../../src/constants/payment'
import { Refusal } from '../refusals'

/** What is paid for: an order of a store or of the gift card shop. */
export interface Payable {
  /** Orders that are paid together share one id here. */
  order_id: string
  /** Cents. */
  amount: number
  isPaid: () => boolean
  isCanceled: () => boolean
  markPaid: () => void
  /** What a payment page outside the app tells the app when the customer has paid. */
  news?: { orderId: string, orderType: number, canAddOrder: 0 | 1, isChildrenOrder: boolean, orderListTab: string }
}

export interface Trade {
  out_trade_no: string
  /** A `PayChannel`. */
  currency: string
  order: Payable
  /** The customer has paid. The order may learn of it later. */
  isPaid: boolean
}

/** How long it takes until an order learns of a late payment, in ms. */
export const SETTLING_TIME = 4000

/** Keeps all payments that were begun. An order accepts the money of only one, however many were begun for it. */
export function createPayments() {
  const all: Trade[] = []
  const byNumber = (number: unknown) => all.find(({ out_trade_no }) => out_trade_no === number)

  /** The payment that the customer has made, but of which the order has not learned yet. */
  const settlingOf = (id: string) => all.find(({ isPaid, order }) => isPaid && order.order_id === id && !order.isPaid())

  function refuseUnpayable(order: Payable) {
    if (order.isPaid())
      throw new Refusal('订单已支付', PayErrno.ALREADY_PAID)
    if (order.isCanceled())
      throw new Refusal('订单已取消')
    const settling = settlingOf(order.order_id)
    if (settling)
      throw new Refusal('支付结果确认中，请勿重复支付', PayErrno.NOT_SETTLED, { out_trade_no: settling.out_trade_no })
  }

  function begin(order: Payable, currency: string) {
    refuseUnpayable(order)
    const begun: Trade = { out_trade_no: `T${randomInt(10 ** 11, 10 ** 12)}`, order, currency, isPaid: false }
    all.push(begun)
    return begun
  }

  /**
   * The payment provider takes the customer's money, unless the order no longer needs it. The order learns of the
   * payment at once, or some seconds later if `isLate`.
   */
  function receive(trade: Trade, isLate = false) {
    // The provider may report the same payment twice.
    if (trade.isPaid)
      return
    refuseUnpayable(trade.order)
    trade.isPaid = true
    if (isLate)
      setTimeout(trade.order.markPaid, SETTLING_TIME)
    else
      trade.order.markPaid()
  }

  /** Returns a `PayStatus`, or another text if the order was cancelled before it was paid. */
  function statusOf(number: unknown) {
    const trade = byNumber(number)
    if (!trade)
      throw new Refusal('支付单不存在')
    if (trade.order.isPaid()) {
      if (!trade.isPaid)
        throw new Refusal('订单已支付', PayErrno.ALREADY_PAID)
      return PayStatus.PAID
    }
    if (settlingOf(trade.order.order_id))
      throw new Refusal('支付结果确认中', PayErrno.NOT_SETTLED)
    return trade.order.isCanceled() ? '99' : PayStatus.PENDING
  }

  return {
    all,
    begin,
    receive,
    byNumber,
    statusOf,
    isSettling: (id: string) => settlingOf(id) !== undefined,
    paid: () => all.filter(({ isPaid }) => isPaid),
  }
}
