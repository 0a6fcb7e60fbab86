import { ref } from 'vue'
import { claimTransferredCoupon } from '@/api/coupons'
import { queueToast } from '@/constants/common'
import { getCustomer } from '@/store/shopping-context'
import { refreshCoupons } from '@/utils/coupon-lists'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { wordsFor } from '@/utils/request/failure'

/** Takes the coupon that a friend offers, once. */
export function useCouponClaim(getToken: () => string, onClaimed: () => void) {
  const once = oneAtATime()
  const isClaimed = ref(false)

  const claim = () => once('claim', async () => {
    if (isClaimed.value)
      return
    const isSameCustomer = stillWanted(getCustomer)
    try {
      await claimTransferredCoupon(getToken())
    }
    catch (error) {
      console.error(error)
      if (isSameCustomer())
        queueToast(wordsFor(error, '领取失败'))
      return
    }
    refreshCoupons()
    if (!isSameCustomer())
      return
    isClaimed.value = true
    onClaimed()
  })

  return { claim, isClaiming: () => once.isBusy('claim') }
}
