import type { CenterCoupon } from '@/api/coupons'
import { computed, ref, watch } from 'vue'
import { sendCoupon } from '@/api/coupons'
import { queueToast } from '@/constants/common'
import { useStoreStore } from '@/store/modules/store'
import { refreshCoupons } from '@/utils/coupon-lists'
import { toNumber } from '@/utils/numeric'

/**
 * Claims a coupon of the coupon centre. `left` and `held` change with the tap and not with the answer, so that a
 * customer who may have several can claim the next one at once. A failed claim takes back only its own change.
 */
export function useCenterClaim(getCoupon: () => CenterCoupon) {
  const left = ref(0)
  const held = ref(0)
  const underWay = ref(0)

  // Counts that arrive during a claim are ignored, because they may include it or not.
  watch(getCoupon, (coupon) => {
    if (underWay.value)
      return
    left.value = toNumber(coupon.user_less_number)
    held.value = toNumber(coupon.log_number)
  }, { immediate: true })

  function count(change: 1 | -1) {
    held.value += change
    left.value -= change
  }

  async function claim() {
    const { coupon_id, coupon_collection_center_id } = getCoupon()
    count(1)
    underWay.value++
    try {
      await sendCoupon({ store_id: String(useStoreStore().storeId), coupon_id, coupon_collection_center_id })
      queueToast('领取成功')
      refreshCoupons()
    }
    catch (error) {
      console.error(error)
      count(-1)
    }
    underWay.value--
  }

  return { left, held, isClaiming: computed(() => underWay.value > 0), claim }
}
