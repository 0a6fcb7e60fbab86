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

/** The points shop as one member finds it, and the member level whose offers are looked at. */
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
      // An exchange meanwhile has counted its points itself.
      const isUpToDate = stillWanted(getCustomer, () => user.userInfo?.score)
      const news = await getPointsShopHome(question.value, options)
      // The services know the points best, but not the answers that the cache still has.
      if (news && user.userInfo && isUpToDate())
        user.updateScore(toNumber(news.score_card.score))
      // An empty answer says nothing new.
      return news ?? answer.value ?? null
    },
    forMembers: true,
    enabled: () => Boolean(question.value.mobile),
    keepsAnswer: true,
  })

  let last: { home: PointsShopAnswer, context: string } | undefined
  watch(answer, home => last = home ? { home, context: getShoppingContext() } : last, { immediate: true, flush: 'sync' })
  /** A level whose home does not come leaves the page as it was. */
  const home = computed(() => answer.value ?? (state.value === 'error' && last?.context === getShoppingContext() ? last.home : undefined))

  const ranks = computed(() => home.value?.rank_list ?? [])
  const activeRank = computed(() => {
    const usual = home.value?.defalut_rank_info
    return ranks.value.find(({ rank_id }) => rank_id === question.value.rank_id) ?? (usual?.level_color1 ? usual : undefined)
  })
  watch(activeRank, (rank) => {
    // What is asked for next is about the level that shows.
    if (rank)
      chosenRankId.value = rank.rank_id
  })

  const placeOf = (id?: number) => ranks.value.findIndex(({ rank_id }) => rank_id === id)
  /** Names the active level while it is above the member's own: its offers can only be looked at. */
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
