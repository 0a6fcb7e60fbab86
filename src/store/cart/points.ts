import type { CartLine } from '@/api/cart-data'
import type { Numeric } from '@/utils/numeric'
import { cancelPointsExchange, exchangePoints } from '@/api'
import { queueToast } from '@/constants/common'
import { toNumber } from '@/utils/numeric'
import { refusalOf } from '@/utils/request/failure'
import { logoutSafely, relogin } from '../login'
import { useAddressStore } from '../modules/address'
import { useCartStore } from '../modules/cart'
import { useDeliveryStore } from '../modules/delivery'
import { useStoreStore } from '../modules/store'
import { useUserStore } from '../modules/user'

/** `errno` of a refusal for who has to log in again. */
const LOGIN_IS_OVER = '20250116'

/** Goods of the points shop that lie in the cart: taken for points, and given back. */
export function usePointsExchange(reloadCart: () => void) {
  async function handleExchange({ bill_id, score_num }: CartLine) {
    try {
      await exchangePoints({ ...describeItem(bill_id), city: useAddressStore().deliveryAddress.city || '' })
    }
    catch (failure) {
      console.error(failure)
      if (refusalOf(failure).errno === LOGIN_IS_OVER)
        await relogin()
      return
    }
    queueToast('兑换成功')
    reloadCart()
    changePoints(-toNumber(score_num))
  }

  async function cancelExchange(billId: Numeric, quantity: number, points: number) {
    try {
      await cancelPointsExchange({ ...describeItem(billId), quantity })
    }
    catch (failure) {
      console.error(failure)
      if (refusalOf(failure).errno === LOGIN_IS_OVER)
        await logoutSafely()
      return
    }
    queueToast('已取消兑换，积分已退回')
    reloadCart()
    useCartStore().fetchCartNum()
    changePoints(points)
  }

  return { handleExchange, cancelExchange }
}

function describeItem(items_id: Numeric) {
  return { store_id: useStoreStore().storeId, delivery_type: useDeliveryStore().deliveryType, items_id }
}

function changePoints(difference: number) {
  const { userInfo, updateScore } = useUserStore()
  updateScore(toNumber(userInfo?.score) + difference)
}
