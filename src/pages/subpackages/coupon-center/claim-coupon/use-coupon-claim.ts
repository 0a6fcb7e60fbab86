import { ref } from 'vue'
import { claimTransferredCoupon } from '@/api/coupons'
import { queueToast } from '@/constants/common'
import { getCustomer } from '@/store/shopping-context'
import { refreshCoupons } from '@/utils/coupon-lists'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { refusalOf } from '@/utils/request/failure'

interface ClaimScreen {
  onClaimed: () => void
  /** Somebody else may have been quicker: what the screen says of the coupon is old. */
  onFailure: () => unknown
}

/** Takes the coupon that a friend offers, once. */
export function useCouponClaim(getToken: () => string, { onClaimed, onFailure }: ClaimScreen) {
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
      // It may have arrived though the answer did not.
      refreshCoupons()
      if (isSameCustomer()) {
        queueToast(refusalOf(error).errmsg || '领取失败')
        await onFailure()
      }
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
