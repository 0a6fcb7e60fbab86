import type { Ref } from 'vue'
import type { OrderChoices } from './order-choices'
import type { PageMoves, useRecompute } from './use-recompute'
import type { ChangedLines, SubmitOrderAnswer, SubmitOrderRequest } from '@/api/checkout'
import type { OrderSettlement } from '@/api/settlement'
import type { PayOptions } from '@/hooks/use-pay'
import { ref } from 'vue'
import { submitOrder } from '@/api/checkout'
import { queueToast } from '@/constants/common'
import { OrderType } from '@/constants/order'
import { PayChannel } from '@/constants/payment'
import { forgetSeenPrices } from '@/store/cart/seen-prices'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { useCartStore } from '@/store/modules/cart'
import { bankPageOf } from '@/store/payment/bank-page'
import { showOrderDetail } from '@/store/payment/routes'
import { invalidateTabbarPageGoodsCache } from '@/utils/goods-cache'
import { stillWanted } from '@/utils/late-answers'
import { isSet, toNumber } from '@/utils/numeric'
import { refreshHomeOrders, refreshOrderLists } from '@/utils/order-events'
import { pageUrl } from '@/utils/page-options'
import { isRefusal, refusalOf } from '@/utils/request/failure'
import { findLostOrder } from './lost-order'
import { composeOrder } from './requests'
import { hasChangedLines } from './use-recompute'

interface Submitting {
  choices: OrderChoices
  page: Ref<PageMoves | undefined>
  /** Set here while an order is made, and from then on. */
  isOrdered: Ref<boolean>
  proposal: Pick<ReturnType<typeof useRecompute>, 'needsRecompute' | 'refresh'>
  getCurrency: () => string
  pay: (order: PayOptions) => Promise<unknown>
}

/** The screen needs so long to move on. */
const MOVING_TIME = 1000

export const CART_CHANGED = '153008'

/** The cart no longer holds the goods. On a bad network the phone may have sent the submit twice: then they are ordered. */
const isCartChanged = (failure: unknown) => refusalOf(failure).errno === CART_CHANGED

/** Makes one order of a proposal, however often and on however bad a network it is asked to. */
export function useSubmit({ choices, page, isOrdered, proposal, getCurrency, pay }: Submitting) {
  const isSubmitting = ref(false)
  let createdOrderId = ''
  /** Orders that this app knows of: none of them is a lost one. */
  const knownOrders = new Set<string>()
  /** When the first submit went out of which an order may have come without an answer. */
  let unansweredSince = 0
  let visits = 0

  function startAnew() {
    visits++
    unansweredSince = 0
    isOrdered.value = false
    isSubmitting.value = false
    createdOrderId = ''
  }

  /** Gives what the customer has to look at first, if anything; rejects when the order is refused, unless they have left. */
  async function submit(settlement: OrderSettlement): Promise<Partial<ChangedLines> | undefined> {
    if (createdOrderId)
      return openCreatedOrder()
    const isSameVisit = stillWanted(() => visits)
    isSubmitting.value = true
    isOrdered.value = true
    try {
      if (unansweredSince && !await canSendAgain(settlement, isSameVisit))
        return
      // The customer has to see what they will pay.
      if (proposal.needsRecompute.value) {
        isOrdered.value = false
        return await proposal.refresh({ applyTime: true })
      }

      const currency = getCurrency()
      const answer = await send(composeOrder(settlement, choices, currency), isSameVisit)
      if (hasChangedLines(answer))
        return answer
      tellOthers()
      if (isSameVisit())
        await moveOn(answer, currency, Boolean(settlement.goods.book_self?.bill.length))
    }
    catch (failure) {
      if (isSameVisit() && (!isCartChanged(failure) || await canSendAgain(settlement, isSameVisit)))
        throw failure
    }
    finally {
      if (isSameVisit())
        isOrdered.value = Boolean(createdOrderId)
      setTimeout(() => isSameVisit() && (isSubmitting.value = false), MOVING_TIME)
    }
  }

  /** The order is remembered before anything else: whatever fails from here on, it must not be made again. */
  async function send(body: SubmitOrderRequest, isSameVisit: () => boolean) {
    const sentAt = Date.now()
    try {
      const answer = await submitOrder(body)
      if (hasChangedLines(answer))
        return answer
      if (!answer.order_id)
        throw new Error('The answer names no order')
      knownOrders.add(String(answer.order_id))
      if (isSameVisit())
        createdOrderId = String(answer.order_id)
      return answer
    }
    catch (failure) {
      console.error(failure)
      if (isSameVisit())
        unansweredSince = isRefusal(failure) && !isCartChanged(failure) ? 0 : unansweredSince || sentAt
      throw failure
    }
  }

  /** False when an order has come of a submit without an answer, which is then shown, or when nobody can tell. */
  async function canSendAgain(settlement: OrderSettlement, isSameVisit: () => boolean) {
    try {
      const order = await findLostOrder(settlement, unansweredSince, knownOrders)
      if (order && isSameVisit()) {
        createdOrderId = String(order.order_id)
        knownOrders.add(createdOrderId)
        tellOthers()
        openCreatedOrder()
      }
      return !order && isSameVisit()
    }
    catch (error) {
      // The client has told the customer.
      console.error(error)
      return false
    }
  }

  function openCreatedOrder() {
    queueToast('订单已创建')
    page.value?.whenOnTop(() => showOrderDetail({ orderId: createdOrderId, orderType: OrderType.INSTANT_DELIVERY }))
    return undefined
  }

  async function moveOn(answer: SubmitOrderAnswer, currency: string, hasPreSaleTake: boolean) {
    const { order_id, is_add_order, is_children_order, order_list_tab } = answer
    const orderId = String(order_id)
    const orderType = OrderType.INSTANT_DELIVERY

    if (toNumber(answer.real_amount) <= 0) {
      uni.removeStorageSync('channelId')
      return page.value?.replaceBy(pageUrl('/pages/subpackages/order/pay/success', {
        orderType,
        orderId,
        is_add_order: is_add_order ?? '',
        isChildrenOrder: is_children_order ?? '',
        orderListTab: order_list_tab ?? '',
        hasPreSaleTake,
      }))
    }
    if (currency === PayChannel.BANK)
      return page.value?.replaceBy(bankPageOf(orderId, orderType))

    // Nobody pays over another page, or while they are away.
    await new Promise<void>(resolve => page.value?.whenOnTop(resolve))
    // A payment that does not begin tells the customer itself.
    await pay({
      orderId,
      currency,
      orderType,
      hasPreSaleTake,
      isChildrenOrder: isSet(is_children_order),
      orderListTab: order_list_tab,
      canAddOrder: isSet(is_add_order),
    }).catch(console.error)
  }

  return { isSubmitting, startAnew, submit }
}

/** The rest of the app hears of the new order. What fails there is no failure of the order. */
function tellOthers() {
  const news = [
    endAppend,
    refreshHomeOrders,
    () => refreshOrderLists(),
    invalidateTabbarPageGoodsCache,
    () => useCartStore().fetchCartNum(),
    forgetSeenPrices,
  ]
  for (const tell of news) {
    try {
      tell()
    }
    catch (error) {
      console.error(error)
    }
  }
}

function endAppend() {
  const append = useAppendOrderStore()
  if (!append.appendOrderId)
    return
  append.setAddOrderId('')
  append.setEndAddOrderTimes('')
}
