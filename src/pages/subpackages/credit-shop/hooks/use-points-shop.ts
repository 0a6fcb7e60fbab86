import type { PointsShopAnswer, PointsSummary } from '@/api/points-shop'
import { computed, ref, watch } from 'vue'
import { getPointsShopHome } from '@/api/points-shop'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'
import { getCustomer } from '@/store/shopping-context'
import { isSet, toNumber } from '@/utils/numeric'
import { colorsOf } from '../rank-colors'

/** The points shop as one member finds it, and the member level whose offers are looked at. */
export function usePointsShop() {
  const user = useUserStore()
  const { storeId, deliveryType, deliveryAddress } = useStoreInfo()
  const chosenRankId = ref<number>()
  watch(getCustomer, () => chosenRankId.value = undefined)

  const question = computed(() => ({
    store_id: storeId.value,
    delivery_type: deliveryType.value,
    city: deliveryAddress.value.city,
    mobile: user.userInfo?.mobile ?? '',
    rank_id: chosenRankId.value ?? user.userInfo?.memberRankId ?? 0,
  }))
  const { answer: home, state, retry, reload } = useStoreAnswer({
    queryKey: () => ['/api/scoreactivity/index', question.value],
    // An empty answer says nothing new.
    ask: async (options): Promise<PointsShopAnswer | null> => await getPointsShopHome(question.value, options) ?? home.value ?? null,
    forMembers: true,
    enabled: () => Boolean(question.value.mobile),
    keepsAnswer: true,
  })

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

  const showPoints = (card?: PointsSummary) => card && user.userInfo && user.updateScore(toNumber(card.score))
  watch(() => home.value?.score_card, showPoints, { immediate: true })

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
    /** The services know the points best, also when their answer is the same as before. */
    async reload() {
      if (await reload())
        showPoints(home.value?.score_card)
    },
  }
}
