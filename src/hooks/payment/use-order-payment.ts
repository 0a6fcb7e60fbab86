import type { PageMoves } from '../page/use-page-moves'
import type { PayOptions, UsePayOptions } from './use-pay'
import type { PaidOrder } from '@/store/payment/routes'
import type { Numeric } from '@/utils/numeric'
import { computed, toValue } from 'vue'
import { PayChannel } from '@/constants/payment'
import { bankPageOf } from '@/store/payment/bank-page'
import { paySuccessPage } from '@/store/payment/routes'
import { getCustomer } from '@/store/shopping-context'
import { dropChannel } from '@/utils/channel'
import { stillWanted } from '@/utils/late-answers'
import { isSameId } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { usePageMoves } from '../page/use-page-moves'
import { toPaidOrder, usePay } from './use-pay'

/** An order that was made just now. */
export interface PlacedOrder extends Omit<PayOptions, 'currency'> {
  /** What is left to pay online; 0 if points and cards have paid everything. */
  amount?: Numeric
}

interface Payment {
  currency: Numeric
  pay: (order: PayOptions) => Promise<unknown>
  payFlow?: PaidOrder['payFlow']
}

/** Starts the payment of a new order, or opens the success page if nothing is left to pay. */
export async function payPlacedOrder({ amount, ...order }: PlacedOrder, { replaceBy, whenShown }: PageMoves, { currency, pay, payFlow }: Payment) {
  // If the services have sent no amount, the payment starts: the cashier knows what is left to pay.
  if (Number.parseFloat(String(amount)) <= 0) {
    dropChannel()
    return replaceBy(paySuccessPage(toPaidOrder(order, payFlow)))
  }
  if (isSameId(currency, PayChannel.BANK))
    return replaceBy(bankPageOf(order.orderId, order.orderType))
  // Waits until the page is on top, so that the payment doesn't open over another page.
  await whenShown()
  await pay({ ...order, currency })
}

/**
 * For a page that orders and pays with one button. The first tap places the order, later ones pay that same order,
 * whatever became of the first payment. `placeOrder` has to throw where an answer means that there is no order.
 */
export function useOrderPayment(placeOrder: (currency: string) => Promise<PlacedOrder>, offer: UsePayOptions) {
  const payment = usePay(offer)
  const page = usePageMoves()
  const once = oneAtATime()
  let placed: { order: PlacedOrder, isOwnersTurn: () => boolean } | undefined

  const payNow = () => once('pay', async () => {
    if (payment.isPaymentPending.value)
      return
    const currency = payment.currency.value
    try {
      if (!placed?.isOwnersTurn()) {
        const isOwnersTurn = stillWanted(getCustomer)
        placed = { order: await placeOrder(currency), isOwnersTurn }
      }
      await payPlacedOrder(placed.order, page, { currency, pay: payment.pay, payFlow: toValue(offer.payFlow) })
    }
    catch (error) {
      // The code that has failed has already told the customer.
      console.error(error)
    }
  })

  return {
    ...payment,
    payNow,
    /** Whether a tap does nothing, because the order is being made or its payment is under way. */
    isBusy: computed(() => once.isBusy('pay') || payment.isPaymentPending.value),
  }
}
