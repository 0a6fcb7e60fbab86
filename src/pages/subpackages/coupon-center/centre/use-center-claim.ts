import type { CenterCoupon } from '@/api/coupons'
import { computed, ref, watch } from 'vue'
import { sendCoupon } from '@/api/coupons'
import { queueToast } from '@/constants/common'
import { useStoreStore } from '@/store/modules/store'
import { refreshCoupons } from '@/utils/coupon-lists'
import { toNumber } from '@/utils/numeric'

/**
 * Claims a coupon of the coupon centre. Its counts move with the tap, so that who may have several can go on;
 * a failed claim takes back its own change only.
 */
export function useCenterClaim(getCoupon: () => CenterCoupon) {
  const left = ref(0)
  const held = ref(0)
  const underWay = ref(0)

  // An answer that comes during a claim may know of it or not.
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
