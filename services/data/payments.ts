import { randomInt } from 'node:crypto'
import { PayErrno, PayStatus } from '../../src/constants/payment'
import { Refusal } from '../refusals'

/** What a payment is for, in whichever shop it was ordered. */
export interface Payable {
  /** Shared by all that is paid together. */
  order_id: string
  /** Cents. */
  amount: number
  isPaid: () => boolean
  isCanceled: () => boolean
  markPaid: () => void
  /** What a page outside the app tells the app when it has taken the money. */
  news?: { orderId: string, orderType: number, canAddOrder: 0 | 1, isChildrenOrder: boolean, orderListTab: string }
}

export interface Trade {
  out_trade_no: string
  /** A `PayChannel`. */
  currency: string
  order: Payable
  /** The customer's money has moved. */
  isPaid: boolean
}

/** How long money may take from the customer to the chain. */
export const SETTLING_TIME = 4000

/** Every payment that was begun. An order takes the money of one of them, whoever pays where. */
export function createPayments() {
  const all: Trade[] = []
  const byNumber = (number: unknown) => all.find(({ out_trade_no }) => out_trade_no === number)

  /** The payment whose money is on its way to an order. */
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

  /** The provider takes the customer's money, if the order still wants it; the order hears of it at once or some seconds later. */
  function receive(trade: Trade, isLate = false) {
    // It may tell the same twice.
    if (trade.isPaid)
      return
    refuseUnpayable(trade.order)
    trade.isPaid = true
    if (isLate)
      setTimeout(trade.order.markPaid, SETTLING_TIME)
    else
      trade.order.markPaid()
  }

  /** As a `PayStatus`; any other text: not paid. */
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
