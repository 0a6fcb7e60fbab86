import type { CartLine } from '@/api/cart-data'
import type { Numeric } from '@/utils/numeric'
import { cancelScoreActivityExchange, exchangeScoreActivity } from '@/api/points-shop'
import { queueToast } from '@/constants/common'
import { toNumber } from '@/utils/numeric'
import { isRefusal, refusalOf } from '@/utils/request/failure'
import { logoutSafely, relogin } from '../login'
import { useAddressStore } from '../modules/address'
import { useCartStore } from '../modules/cart'
import { changePoints, describePointsItem, sendExchange } from '../points'

/** The `errno` of a refusal after which the customer has to log in again. */
const LOGIN_IS_OVER = '20250116'

/** Exchanges points for goods of the points shop that are in the cart, and cancels such exchanges. */
export function useCartRedemption(reloadCart: () => void) {
  const send = (call: () => Promise<unknown>, endLogin: () => Promise<unknown>) => sendExchange(call, async (failure) => {
    if (isLoginOver(failure))
      await endLogin()
    else if (!isRefusal(failure))
      reloadAll()
  })

  function reloadAll() {
    reloadCart()
    useCartStore().fetchCartNum()
  }

  async function handleExchange({ bill_id, score_num }: CartLine) {
    const city = useAddressStore().deliveryAddress.city || ''
    if (!await send(() => exchangeScoreActivity({ ...describePointsItem(bill_id), city }), relogin))
      return
    queueToast('兑换成功')
    reloadCart()
    changePoints(-toNumber(score_num))
  }

  async function cancelExchange(billId: Numeric, quantity: number, points: number) {
    if (!await send(() => cancelScoreActivityExchange({ ...describePointsItem(billId), quantity }), logoutSafely))
      return
    queueToast('已取消兑换，积分已退回')
    reloadAll()
    changePoints(points)
  }

  return { handleExchange, cancelExchange }
}

/** The code can be in the refusal itself or in its `data`. */
function isLoginOver(failure: unknown) {
  const { errno, data } = refusalOf(failure)
  return [errno, refusalOf(data).errno].includes(LOGIN_IS_OVER)
}
