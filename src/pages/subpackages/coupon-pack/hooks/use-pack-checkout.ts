import type { CouponPackOrderCheck } from '@/api/coupon-packs'
import type { PlacedOrder } from '@/hooks/payment/use-order-payment'
import { onLoad } from '@dcloudio/uni-app'
import { onUnmounted, shallowRef } from 'vue'
import { addPackOrder } from '@/api/coupon-packs'
import { OrderType } from '@/constants/order'
import { useOneOrder } from '@/hooks/order/use-one-order'
import { useOrderPayment } from '@/hooks/payment/use-order-payment'
import { dropPackCheck, readPackCheck } from '../pack-check'

const orderType = OrderType.SPECIAL_COUPON_PACK

/** Holds the checked order. One tap places and pays it. */
export function usePackCheckout() {
  const check = shallowRef<CouponPackOrderCheck>()
  onLoad(() => void (check.value = readPackCheck()))
  onUnmounted(dropPackCheck)

  const placeOnce = useOneOrder(orderType)

  async function placeOrder(): Promise<PlacedOrder> {
    if (!check.value)
      throw new Error('没有券包订单')
    const { store, special_coupon_package: pack } = check.value
    return placeOnce(async () => {
      const order = await addPackOrder({
        quantity: pack?.quantity ?? 1,
        special_coupon_package_id: pack?.special_coupon_package_id ?? '',
        store_id: store?.store_id ?? '',
      })
      if (!order?.vm_order_id)
        throw new Error('下单没有结果')
      return { orderId: String(order.vm_order_id), orderType, amount: order.real_amount }
    })
  }

  return { check, ...useOrderPayment(placeOrder, { orderType, storeId: () => check.value?.store?.store_id }) }
}
