import { computed } from 'vue'
import { getNewUserInfo } from '@/api/member'
import { getTasteFreshIndex } from '@/api/taste-fresh'
import { useAnswer } from '@/hooks/page/use-answer'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useEnding } from '@/hooks/time/use-ending'
import { getChannel } from '@/utils/channel'

const READING_TIME = 2000

/** Loads a taste-fresh activity, and the coupons for new customers that are shown with it. */
export function useTasteFresh(getBillId: () => string) {
  const { storeId, deliveryType, location } = useStoreInfo()

  const { answer, state, retry } = useStoreAnswer({
    queryKey: () => ['/api/tastefresh/index', { storeId: storeId.value, billId: getBillId(), deliveryType: deliveryType.value }],
    ask: call => getTasteFreshIndex({ store_id: storeId.value, bill_id: getBillId(), delivery_type: deliveryType.value }, call),
    enabled: () => Boolean(getBillId()),
    keepsAnswer: true,
  })

  const isOver = computed(() => answer.value?.taste_free.length === 0)
  useEnding(isOver, '抱歉，当前活动已结束~', READING_TIME)

  const { answer: coupons } = useAnswer({
    queryKey: () => ['/api/newuser/info', 'taste-fresh', { storeId: storeId.value, deliveryType: deliveryType.value, city: location.value?.city }],
    ask: () => getNewUserInfo({
      store_id: storeId.value,
      city: location.value?.city,
      delivery_type: deliveryType.value,
      channel_id: getChannel(),
    }),
    forMembers: true,
    // Waits for the activity's id, because the channel comes from the same link.
    enabled: () => Boolean(getBillId() && storeId.value && location.value),
    keepsAnswer: true,
  })

  return { activity: answer, state, retry, coupons }
}
