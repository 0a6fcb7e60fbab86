import type { PointsCoupon, PointsGoods } from '@/api/points-shop'
import type { Numeric } from '@/utils/numeric'
import { debounce, isEqual } from 'es-toolkit'
import { computed, onUnmounted, reactive, ref, watch } from 'vue'
import { getScoreActivityList, PointsExchangeType } from '@/api/points-shop'
import { useAnswer } from '@/hooks/page/use-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

const SEARCH_PAUSE = 300

const ALL = { labelType: 0, scoreType: 0 as Numeric, categoryId: '' as Numeric, keyword: '' }

export type PointsList = ReturnType<typeof usePointsList>

/**
 * Loads the points shop's offers of one type, with the customer's filters. `getRankId` returns the member level that
 * the offers are for.
 */
export function usePointsList(getRankId: () => number) {
  const { storeId, deliveryType } = useStoreInfo()
  /** The filters as the customer has set them. The list may not be loaded for them yet. */
  const filter = reactive({ type: PointsExchangeType.GOODS, ...ALL })
  /** The filters for which the list was last requested. */
  const asked = ref({ ...filter })
  /** Whether the old rows disappear at once, instead of staying until those for `asked` are there. */
  const dropsRows = ref(false)

  const question = computed(() => {
    const { type, labelType, scoreType, categoryId, keyword } = asked.value
    // Coupons and codes can only be filtered by points.
    const more = type === PointsExchangeType.GOODS ? { labelType, categoryId, keyword } : ALL
    return {
      store_id: storeId.value,
      delivery_type: deliveryType.value,
      type,
      score_type: scoreType || 0,
      label_type: more.labelType,
      category_id: more.categoryId,
      goods_name: more.keyword,
      rank_id: getRankId(),
    }
  })
  const { answer, state, isFormer, reload } = useAnswer({
    queryKey: () => ['/api/scoreactivity/list', question.value],
    ask: async (options) => {
      const { type } = question.value
      return { type, ...await getScoreActivityList<PointsGoods & PointsCoupon>(question.value, options) }
    },
    forMembers: true,
    enabled: () => Boolean(storeId.value),
    keepsAnswer: true,
  })

  const rows = computed(() => {
    const isWanted = answer.value?.type === filter.type && !(isFormer.value && dropsRows.value)
    return isWanted ? answer.value?.goods_list ?? [] : []
  })
  const phase = computed(() => state.value === 'there' && isFormer.value ? 'loading' : state.value)

  const search = debounce(() => void load({ keepsRows: true }), SEARCH_PAUSE)
  onUnmounted(search.cancel)

  function load({ keepsRows = false } = {}) {
    search.cancel()
    dropsRows.value = !keepsRows
    if (isEqual({ ...filter }, asked.value))
      return reload()
    asked.value = { ...filter }
  }

  // Another level starts without filters. It needs no `load`, because its id is part of `question`.
  watch(getRankId, () => {
    search.cancel()
    dropsRows.value = false
    asked.value = { ...Object.assign(filter, ALL) }
  }, { flush: 'sync' })

  return {
    filter,
    rows,
    phase,
    /** How many things the member has exchanged; unknown until the first answer. */
    total: computed(() => answer.value?.user_total),
    load,
    /** Loads the list again, for the current filters. The old rows stay until the new ones are there. */
    reload: () => load({ keepsRows: true }),
    search(keyword: string) {
      filter.keyword = keyword
      search()
    },
    reset: () => Object.assign(filter, ALL),
  }
}
