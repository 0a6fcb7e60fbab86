import type { ElectronicCardCheckoutData, ElectronicCardCheckoutLine } from '@/api/gift-cards'
import type { PlacedOrder } from '@/hooks/payment/use-order-payment'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { addCardOrder } from '@/api/gift-cards'
import { queueToast } from '@/constants/common'
import { OrderType } from '@/constants/order'
import { useOneOrder } from '@/hooks/order/use-one-order'
import { CARD_PAY_TYPE, CARD_PAYMENT } from '@/hooks/payment/card-payment'
import { useOrderPayment } from '@/hooks/payment/use-order-payment'
import { useUserStore } from '@/store/modules/user'
import { getChannel } from '@/utils/channel'
import { CARD_ORDER_CREATED, takeHandOff } from '../hand-off'

/** The checkout for the cards that a selling page has handed over. `pay` orders them and starts the payment. */
export function useCardCheckout() {
  const data = shallowRef<ElectronicCardCheckoutData>()
  const isRead = ref(false)
  let list: ElectronicCardCheckoutLine[] = []

  onLoad(() => {
    isRead.value = true
    const { lines, ...handOff } = takeHandOff()
    data.value = handOff.data
    list = lines
  })

  const user = useUserStore()
  const placeOnce = useOneOrder(OrderType.ELECTRONIC_CARD)

  /** Returns why the cards can't be ordered, as a text for the customer, or an empty text if they can. */
  function findObstacle() {
    if (!data.value?.virtual_goods?.length)
      return '订单信息异常，请返回重新下单'
    return data.value.company_id ? '' : '缺少商户信息，请返回重试'
  }

  async function placeOrder(currency: string): Promise<PlacedOrder> {
    const { company_id, order_type } = data.value ?? {}
    const { mobile = '', username } = user.userInfo ?? {}
    const channel_id = getChannel()
    return placeOnce(async () => {
      const order = await addCardOrder({
        company_id,
        mobile: mobile.trim(),
        currency: Number(currency),
        ...username && { consignee: username.trim() },
        list,
        is_card_order: 1,
        ...channel_id && { channel_id },
      })
      if (!order?.order_id)
        throw new Error('下单没有结果')
      uni.$emit(CARD_ORDER_CREATED)
      return { orderId: String(order.order_id), orderType: order_type ?? CARD_PAY_TYPE }
    })
  }

  const payment = useOrderPayment(placeOrder, {
    ...CARD_PAYMENT,
    companyId: () => data.value?.company_id,
    storeId: () => data.value?.store_id,
  })
  const { paymentList, isLoading } = payment

  const canPay = computed(() => !payment.isBusy.value && paymentList.value.length > 0)

  function pay() {
    if (!canPay.value)
      return
    const obstacle = findObstacle()
    if (obstacle)
      queueToast(obstacle)
    else
      payment.payNow()
  }

  return {
    ...payment,
    data,
    isRead,
    /** Whether the ways to pay are missing. Also true without a mobile number, because then they are not requested. */
    hasNoMethods: computed(() => !isLoading.value && !paymentList.value.length),
    canPay,
    pay,
  }
}
