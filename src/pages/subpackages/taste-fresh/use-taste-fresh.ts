import type { NewUserInfo } from '@/api/home'
import { computed, watch } from 'vue'
import { getNewUserInfo } from '@/api'
import { queueToast } from '@/constants/common'
import { useAnswer } from '@/hooks/use-answer'
import { usePageMoves } from '@/hooks/use-page-moves'
import { useStoreAnswer } from '@/hooks/use-store-answer'
import { useStoreInfo } from '@/hooks/use-store-info'
import { closeOrGoHome } from '@/utils/navigation'
import { getTasteFreshIndex } from './taste-fresh'

/** For the toast that says that it is over. */
const READING_TIME = 2000

/** One taste-fresh activity, and the newcomer's coupons beside it. */
export function useTasteFresh(getBillId: () => string) {
  const { storeId, deliveryType, location } = useStoreInfo()
  const { whenOnTop } = usePageMoves()

  const { answer, state, retry } = useStoreAnswer({
    queryKey: () => ['/api/tastefresh/index', { storeId: storeId.value, billId: getBillId(), deliveryType: deliveryType.value }],
    ask: call => getTasteFreshIndex({ store_id: storeId.value, bill_id: getBillId(), delivery_type: deliveryType.value }, call),
    enabled: () => Boolean(getBillId()),
    keepsAnswer: true,
  })

  const isOver = computed(() => answer.value?.taste_free.length === 0)
  watch(isOver, (over) => {
    if (!over)
      return
    queueToast('抱歉，当前活动已结束~')
    // Another store, found meanwhile, may still have it.
    whenOnTop(() => isOver.value && closeOrGoHome(), { after: READING_TIME })
  }, { immediate: true })

  const { answer: coupons, reload: reloadCoupons } = useAnswer({
    queryKey: () => ['/api/newuser/info', 'taste-fresh', { storeId: storeId.value, deliveryType: deliveryType.value, city: location.value?.city }],
    ask: () => getNewUserInfo<NewUserInfo | null>({
      store_id: storeId.value,
      city: location.value?.city,
      delivery_type: deliveryType.value,
      channel_id: uni.getStorageSync('channelId') || '',
    }),
    forMembers: true,
    enabled: () => Boolean(storeId.value && location.value),
    keepsAnswer: true,
  })

  return { activity: answer, state, retry, coupons, reloadCoupons }
}
