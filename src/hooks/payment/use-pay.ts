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
  /** "electronic" is for gift cards, which have their own result pages. */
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
 * All pages pay an order with this: it offers the ways to pay, opens the chosen one, and then shows the result. A store
 * lives longer than its page, so it has to call `stop` when the page closes.
 */
export function usePay({ payFlow, fetchPayOrderInfo = payOrder, fetchPayResult = getPayResult, ...offer }: UsePayOptions) {
  const payer: Payer = { fetchPayOrderInfo, fetchPayResult }
  const payment = computed(() => paymentOf(payer))
  const methods = usePayMethods(offer)

  /** Resolves when the customer can pay, not when the order is paid. Rejects if the payment can't start. */
  const pay = ({ currency, ...order }: PayOptions) =>
    startPayment(payer, { ...toPaidOrder(order, toValue(payFlow)), currency })

  async function validatePayResult(tradeNumber: string) {
    const own = paymentOf(payer)
    if (own?.tradeNumber === tradeNumber)
      await checkPayment(own)
  }

  // Doesn't use `payment`, because computed values have already stopped when the page closes.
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
    /** The ticked way to pay, or the default one while there is no list. */
    currency: computed(() => String(methods.paymentList.value.find(({ checked }) => checked)?.currency ?? DEFAULT_CURRENCY)),
    /** True from the tap until the result is shown, or until the customer is back from the payment app without one. */
    isPaymentPending: computed(() => payment.value?.isOpenAgain === false),
    pay,
    validatePayResult,
    stop,
  }
}
