import type { PointsShopAnswer } from '@/api/points-shop'
import { computed, ref, watch } from 'vue'
import { getPointsShopHome } from '@/api/points-shop'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'
import { getCustomer, getShoppingContext } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { isSet, toNumber } from '@/utils/numeric'
import { colorsOf } from '../rank-colors'

/** Loads the home of the points shop, and keeps the member level whose offers the customer looks at. */
export function usePointsShop() {
  const user = useUserStore()
  const { storeId, deliveryType, deliveryAddress } = useStoreInfo()
  const chosenRankId = ref<number>()

  const question = computed(() => ({
    store_id: storeId.value,
    delivery_type: deliveryType.value,
    city: deliveryAddress.value.city,
    mobile: user.userInfo?.mobile ?? '',
    rank_id: chosenRankId.value ?? user.userInfo?.memberRankId ?? 0,
  }))
  const { answer, state, retry, reload } = useStoreAnswer({
    queryKey: () => ['/api/scoreactivity/index', question.value],
    async ask(options): Promise<PointsShopAnswer | null> {
      // False if an exchange has changed the points since the request: the answer may still contain the old ones.
      const isUpToDate = stillWanted(getCustomer, () => user.userInfo?.score)
      const news = await getPointsShopHome(question.value, options)
      // Only a new answer updates the points, because a cached one may contain old ones.
      if (news && user.userInfo && isUpToDate())
        user.updateScore(toNumber(news.score_card.score))
      // If the answer is empty, keeps the last one.
      return news ?? answer.value ?? null
    },
    forMembers: true,
    enabled: () => Boolean(question.value.mobile),
    keepsAnswer: true,
  })

  let last: { home: PointsShopAnswer, context: string } | undefined
  watch(answer, home => last = home ? { home, context: getShoppingContext() } : last, { immediate: true, flush: 'sync' })
  /**
   * The last home stays if that of another level can't be loaded, unless the customer, the store or the delivery type
   * has changed.
   */
  const home = computed(() => answer.value ?? (state.value === 'error' && last?.context === getShoppingContext() ? last.home : undefined))

  const ranks = computed(() => home.value?.rank_list ?? [])
  const activeRank = computed(() => {
    const usual = home.value?.defalut_rank_info
    return ranks.value.find(({ rank_id }) => rank_id === question.value.rank_id) ?? (usual?.level_color1 ? usual : undefined)
  })
  watch(activeRank, (rank) => {
    // Further requests are for the level that is shown, even if the customer hasn't chosen it.
    if (rank)
      chosenRankId.value = rank.rank_id
  })

  const placeOf = (id?: number) => ranks.value.findIndex(({ rank_id }) => rank_id === id)
  /** The active level's name if the member can only look at its offers, because their own level is lower. */
  const higherRankName = computed(() => {
    const level = home.value?.score_card.current_level_id
    const place = placeOf(activeRank.value?.rank_id)
    return place > 0 && place > (level ? placeOf(level) : -1) ? activeRank.value?.rank_name ?? '' : ''
  })

  return {
    home,
    state,
    retry,
    hasRanks: computed(() => isSet(home.value?.is_city_rank)),
    ranks,
    activeRank,
    colors: computed(() => colorsOf(activeRank.value)),
    higherRankName,
    chooseRank: (id: number) => chosenRankId.value = id,
    reload,
  }
}
