import type { PayFailure } from './failures'
import type { PayOutcome } from './result'
import type { PaidOrder } from './routes'
import type { PayOrderBody, PayOrderInfo, PayResult } from '@/api/payment'
import type { PayProvider } from '@/constants/payment'
import type { Numeric } from '@/utils/numeric'
import { shallowReactive, shallowRef } from 'vue'
import { queueToast } from '@/constants/common'
import { PayChannel, PayErrno } from '@/constants/payment'
import { onAppReturn } from '@/platform/app-return'
import { isApp } from '@/platform/build'
import { isAlipayInstalled, openPartnerCashier, payByApp } from '@/platform/payment'
import { getCurrentRoute, getTopPage } from '@/utils/current-page'
import { inTime } from '@/utils/in-time'
import { stillWanted } from '@/utils/late-answers'
import { refusalOf } from '@/utils/request/failure'
import { getCustomer } from '../shopping-context'
import { readPayFailure } from './failures'
import { askOnce, findPayOutcome } from './result'
import { showOutcome, tellPaid } from './routes'
import { openWebCashier } from './web-cashier'

/** How one page pays; also tells whose payment it is. */
export interface Payer {
  fetchPayOrderInfo: (body: PayOrderBody) => Promise<PayOrderInfo>
  fetchPayResult: (tradeNumber: string) => Promise<PayResult | null>
}

export interface PayableOrder extends PaidOrder {
  currency: Numeric
}

interface Payment {
  readonly payer: Payer
  readonly order: PayableOrder
  /** Only this page is led on by the result. */
  readonly page: unknown
  /** The order is nobody else's business. */
  readonly isOwnersTurn: () => boolean
  tradeNumber?: string
  /** The question about the result that is under way. */
  question?: Promise<PayResult | null>
  /** Somebody asks until there is a result. */
  isFollowed?: boolean
  /** The customer has come back without a word of the payment app, perhaps without paying: they may pay again. */
  isOpenAgain: boolean
  /** The payment app broke off: who waits longer may wait for ever. */
  failure?: PayFailure
  hasResult?: boolean
  launch?: Promise<PayOrderInfo | undefined>
  timer?: ReturnType<typeof setTimeout>
  stopListening?: () => void
}

const PAY_PROVIDER_BY_CURRENCY: Record<string, PayProvider | undefined> = {
  [PayChannel.WECHAT]: 'wxpay',
  [PayChannel.ALIPAY]: 'alipay',
}

/** For the toast to be read. */
const FAIL_DELAY = 3000
/** Who has not paid does not wait long for a bad network. */
const LAST_LOOK = 2000

/** The one payment under way in the app, until it has led its page on or the page has closed. */
const current = shallowRef<Payment>()

const isUnderWay = (payment: Payment) => current.value === payment

export const paymentOf = (payer: Payer) => current.value?.payer === payer ? current.value : undefined

/** Resolves once the customer can pay, which is not yet paid. A second call for the same order joins the first. */
export function startPayment(payer: Payer, order: PayableOrder) {
  const former = paymentOf(payer)
  if (former?.launch && !former.isOpenAgain && former.order.orderId === order.orderId)
    return former.launch
  if (current.value)
    dropPayment(current.value)
  const payment = current.value = shallowReactive<Payment>({ payer, order, page: getTopPage(), isOwnersTurn: stillWanted(getCustomer), isOpenAgain: false })
  return payment.launch = launch(payment)
}

/** Nothing of the payment leads anywhere from now on; an answer on its way may still tell that it is paid. */
export function dropPayment(payment: Payment) {
  stopWaiting(payment)
  if (isUnderWay(payment))
    current.value = undefined
}

function stopWaiting({ timer, stopListening }: Payment) {
  clearTimeout(timer)
  stopListening?.()
}

async function launch(payment: Payment) {
  const { payer, order } = payment
  const currency = String(order.currency)
  try {
    if (currency === PayChannel.ALIPAY && !isAlipayInstalled()) {
      queueToast('请先安装支付宝客户端')
      throw new Error('未安装客户端')
    }
    const info = await payer.fetchPayOrderInfo({ order_id: order.orderId, currency: Number(currency), order_type: Number(order.orderType) })
    // Nobody could find out whether that was paid.
    if (!info.out_trade_no)
      throw new Error('没有支付单号')
    payment.tradeNumber = String(info.out_trade_no)
    if (isUnderWay(payment))
      await handOver(payment, info, currency)
    return info
  }
  catch (error) {
    const { errno, data } = refusalOf<Partial<PayOrderInfo> | null>(error)
    if (errno === PayErrno.ALREADY_PAID)
      return void await finish(payment, 'paid')
    if (errno === PayErrno.NOT_SETTLED)
      return void await joinOther(payment, data?.out_trade_no)
    console.error('onError', error)
    failLater(payment)
    throw error
  }
}

/** The order was paid a moment ago, perhaps on another phone: the customer waits for that money, and pays nothing more. */
async function joinOther(payment: Payment, tradeNumber?: string) {
  if (!tradeNumber)
    return finish(payment, 'pending')
  payment.tradeNumber = tradeNumber
  await checkPayment(payment)
}

function failLater(payment: Payment) {
  if (isUnderWay(payment))
    payment.timer = setTimeout(finish, FAIL_DELAY, payment, 'unpaid')
}

async function handOver(payment: Payment, info: PayOrderInfo, currency: string) {
  const provider = PAY_PROVIDER_BY_CURRENCY[currency]
  if (provider) {
    checkOnReturn(payment)
    void waitForApp(payment, payByApp(provider, info))
  }
  else if (currency !== PayChannel.WEB_CASHIER) {
    queueToast('支付方式不支持')
    failLater(payment)
  }
  else if (isApp) {
    await openWebCashier(info, payment.order)
    dropPayment(payment)
  }
  else {
    checkOnReturn(payment, 0)
    await payByPartner(payment, info)
  }
}

/** Who does not go to the partner's mini program can choose again where the order stays open. */
async function payByPartner(payment: Payment, info: PayOrderInfo) {
  try {
    await openPartnerCashier(info)
  }
  catch (error) {
    console.error(error)
    if (getCurrentRoute()?.includes('/confirm-order/index'))
      await finish(payment, 'unpaid')
    else
      dropPayment(payment)
  }
}

function checkOnReturn(payment: Payment, wait?: number) {
  payment.stopListening = onAppReturn(() => {
    payment.isOpenAgain = true
    void checkPayment(payment)
  }, wait)
}

async function waitForApp(payment: Payment, answer: Promise<void>) {
  try {
    await answer
    stopWaiting(payment)
    // Money has moved: nobody pays again before it is found.
    payment.isOpenAgain = false
  }
  catch (error) {
    stopWaiting(payment)
    console.warn('支付失败', error)
    payment.failure = readPayFailure(error, String(payment.order.currency))
    if (!payment.failure.mayHavePaid)
      return lookOnce(payment)
  }
  await checkPayment(payment)
}

/** The order may still be paid, by another phone. */
async function lookOnce(payment: Payment) {
  const outcome = await inTime(askOnce(() => askResult(payment)), LAST_LOOK, '支付结果未返回').catch(console.error)
  await finish(payment, outcome === 'paid' ? 'paid' : 'unpaid')
}

/** Who asks during a question gets its answer. */
function askResult(payment: Payment) {
  const { payer, tradeNumber = '' } = payment
  return payment.question ??= payer.fetchPayResult(tradeNumber).finally(() => payment.question = undefined)
}

/** Asks how the payment stands until that is known, and leads on by the answer. */
export async function checkPayment(payment: Payment) {
  if (!payment.tradeNumber || payment.isFollowed || payment.hasResult)
    return
  payment.isFollowed = true
  const outcome = await findPayOutcome(() => askResult(payment), {
    isWanted: () => isUnderWay(payment) && payment.isOwnersTurn() && !payment.hasResult,
    waitsForPending: () => isUnderWay(payment) && !payment.failure?.mayHavePaid,
  })
  await finish(payment, outcome)
}

/** The first result counts. It leads on only who paid, and only from the page that paid. */
async function finish(payment: Payment, outcome: PayOutcome) {
  if (payment.hasResult)
    return
  payment.hasResult = true
  if (!payment.isOwnersTurn())
    return dropPayment(payment)
  if (isUnderWay(payment) && getTopPage() === payment.page)
    await showOutcome(outcome, payment.order)
  else if (outcome === 'paid')
    tellPaid(payment.order, getCurrentRoute() ?? '')
  if (outcome === 'unpaid')
    queueToast(payment.failure?.text)
  dropPayment(payment)
}
