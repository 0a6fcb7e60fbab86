import type { NewUserCoupon } from '@/api/home'
import { receiveNewUserCoupon } from '@/api/member'
import { queueToast } from '@/constants/common'
import { CouponReceiveStatus } from '@/constants/home'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'
import { navigate, spendCoupon } from '@/store/navigate'
import { getChannel } from '@/utils/channel'
import { isSet } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { pageUrl } from '@/utils/page-options'
import { queryClient } from '@/utils/query-client'

export interface CouponItemProps {
  coupon: NewUserCoupon
  /** The offer whose goods the coupon is for. */
  tasteFreshId?: string
  /** The surrounding page itself shows the goods that the coupon is for. */
  isLandingPageChangeTab?: boolean
}

export interface CouponItemEmit {
  (event: 'login' | 'toUse'): void
}

/** Handles a tap on a coupon for new customers: claims the coupon, or leads to where it can be spent. */
export function useCouponItem(props: CouponItemProps, emit: CouponItemEmit) {
  const user = useUserStore()
  const { storeId, deliveryType } = useStoreInfo()
  const claimOnce = oneAtATime()

  function tap() {
    const { status, is_start, coupon_id } = props.coupon
    if (!user.isMember)
      return emit('login')
    if (status === CouponReceiveStatus.RECEIVED)
      return isSet(is_start ?? 0) ? spend() : queueToast('该优惠券还未生效')
    if (status !== CouponReceiveStatus.PENDING_RECEIVE)
      return
    if (claimOnce.isBusy(coupon_id))
      return queueToast('领取中，请稍等...')
    claimOnce(coupon_id, () => claim(coupon_id)).catch(error => console.error('领取新人券失败:', error))
  }

  function spend() {
    const { coupon, tasteFreshId, isLandingPageChangeTab } = props
    if (isLandingPageChangeTab)
      return emit('toUse')
    if (tasteFreshId)
      return navigate({ path: pageUrl('/pages/subpackages/taste-fresh/index', { bill_id: tasteFreshId, type: 2 }) })
    spendCoupon(coupon)
  }

  async function claim(coupon_id: string) {
    await receiveNewUserCoupon({
      store_id: String(storeId.value),
      coupon_id,
      channel_id: getChannel(),
      delivery_type: deliveryType.value,
      scene: 0,
    })
    await queryClient.invalidateQueries({ queryKey: ['/api/newuser/info'] })
  }

  return { tap }
}
