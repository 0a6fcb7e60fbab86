import { computed } from 'vue'
import { getTryActivityGoodsList, getTryGoodsDetail } from '@/api/taste-tests'
import { TryActivityType } from '@/constants/goods'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useSecondsLeft } from '@/hooks/time/use-seconds-left'
import { toNumber } from '@/utils/numeric'
import { formatTimeLeft } from '@/utils/time-left'

/** A goods that customers can test, and a list of the others. */
export function useTryDetail(getId: () => string | undefined) {
  const { storeId, deliveryType } = useStoreInfo()
  const question = computed(() => ({ store_id: Number(storeId.value), delivery_type: deliveryType.value, h6_uuid: toNumber(getId()) }))

  const { answer: detail, state, retry, reload } = useStoreAnswer({
    queryKey: () => ['/api/tryactivity/goodsdetail', question.value],
    ask: call => getTryGoodsDetail(question.value, call),
    subject: () => question.value.h6_uuid,
  })

  const others = usePagedList({
    queryKey: () => ['/api/tryactivity/goodslist', TryActivityType.Try, question.value],
    fetchPage: async (page, count, call) => ({
      list: await getTryActivityGoodsList({ store_id: storeId.value, delivery_type: deliveryType.value, type: TryActivityType.Try, page, count, pass_h6_uuid: getId() }, call),
    }),
    enabled: () => Boolean(storeId.value && getId()),
  })

  const { secondsLeft } = useSecondsLeft(() => toNumber(detail.value?.end_time))
  const isGone = computed(() => toNumber(detail.value?.quantity) <= 0)

  return {
    detail,
    state,
    retry,
    reload,
    others,
    timeLeft: computed(() => formatTimeLeft(secondsLeft.value)),
    /** A text that tells why nobody can take part now; empty if customers can. */
    obstacle: computed(() => {
      if (isGone.value)
        return '已抢光'
      return detail.value?.can_add_cart === false ? detail.value.button_tip || '暂不可参与' : ''
    }),
  }
}
