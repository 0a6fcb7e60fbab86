import { queueToast } from '@/constants/common'
import { getCustomer } from '@/store/shopping-context'
import { refreshCoupons } from '@/utils/coupon-lists'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'

/** Exchanges a code for a coupon. `done` tells the input field whether the code was accepted. */
export function useCodeExchange(send: (code: string) => Promise<unknown>) {
  const once = oneAtATime()

  return (code: string, done: (isExchanged: boolean) => void) => once('exchange', async () => {
    const isSameCustomer = stillWanted(getCustomer)
    try {
      await send(code)
      done(true)
      refreshCoupons()
      if (isSameCustomer())
        queueToast('兑换成功')
    }
    catch (error) {
      console.error(error)
      done(false)
    }
  })
}
