import type { MaybeRefOrGetter } from 'vue'
import type { PayMethodsOptions } from './use-pay-methods'
import type { Payer } from '@/store/payment/payment'
import type { PaidOrder } from '@/store/payment/routes'
import type { Numeric } from '@/utils/numeric'
import { computed, onScopeDispose, toValue } from 'vue'
import { getPayResult, payOrder } from '@/api/payment'
import { checkPayment, dropPayment, paymentOf, startPayment } from '@/store/payment/payment'
import { DEFAULT_CURRENCY, usePayMethods } from './use-pay-methods'

export type { PaymentMethod } from './use-pay-methods'

export interface UsePayOptions extends PayMethodsOptions, Partial<Payer> {
  /** Gift cards ("electronic") have result pages of their own. */
  payFlow?: MaybeRefOrGetter<PaidOrder['payFlow']>
}

export interface PayOptions {
  orderId: string
  currency: Numeric
  orderType: Numeric
  /** The order has child orders. */
  isChildrenOrder?: boolean
  /** The payment covers an order that was split. */
  isOrderSplit?: boolean
  /** An `OrderListTab`, or empty. */
  orderListTab?: string
  canAddOrder?: boolean
  hasPreSaleTake?: boolean
}

export function toPaidOrder({ isChildrenOrder, isOrderSplit, ...order }: Omit<PayOptions, 'currency'>, payFlow?: PaidOrder['payFlow']): PaidOrder {
  return { ...order, payFlow, isSplit: Boolean(isChildrenOrder || isOrderSplit) }
}

/**
 * The one way to pay an order: offers the ways to pay, opens the chosen one, and leads the page on by the result.
 * A store, which outlives its page, calls `stop` when the page closes.
 */
export function usePay({ payFlow, fetchPayOrderInfo = payOrder, fetchPayResult = getPayResult, ...offer }: UsePayOptions) {
  const payer: Payer = { fetchPayOrderInfo, fetchPayResult }
  const payment = computed(() => paymentOf(payer))
  const methods = usePayMethods(offer)

  /** Resolves when the customer can pay, not when the order is paid. Rejects when it does not come to that. */
  const pay = ({ currency, ...order }: PayOptions) =>
    startPayment(payer, { ...toPaidOrder(order, toValue(payFlow)), currency })

  async function validatePayResult(tradeNumber: string) {
    const own = paymentOf(payer)
    if (own?.tradeNumber === tradeNumber)
      await checkPayment(own)
  }

  // When the page closes, its computed values have stopped already.
  function stop() {
    const own = paymentOf(payer)
    if (own)
      dropPayment(own)
    // The next order begins without a choice.
    methods.choose()
  }
  onScopeDispose(stop)

  return {
    DEFAULT_CURRENCY,
    ...methods,
    /** Of the ticked way to pay. */
    currency: computed(() => String(methods.paymentList.value.find(({ checked }) => checked)?.currency ?? DEFAULT_CURRENCY)),
    /** From the tap until the page is led on, or the customer is back from a payment app that has said nothing. */
    isPaymentPending: computed(() => payment.value?.isOpenAgain === false),
    pay,
    validatePayResult,
    stop,
  }
}
