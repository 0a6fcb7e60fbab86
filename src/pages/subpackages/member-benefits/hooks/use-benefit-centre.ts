import { computed, ref, watch } from 'vue'
import { getMemberBenefits } from '@/api/benefits'
import { getScoreActivityList, PointsExchangeType } from '@/api/points-shop'
import { viewLevels } from '@/components/modules/member/levels'
import { useMemberCenter } from '@/hooks/member/use-member-center'
import { useAnswer } from '@/hooks/page/use-answer'
import { useNearestStore } from '@/hooks/place/use-nearest-store'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { blocksOf, colorsOf } from '../benefit-blocks'

const GOODS_SHOWN = 8

/** The member levels, with the benefits and goods of the one that the customer is looking at. */
export function useBenefitCentre() {
  const { data: member, isFetched, isError, isEnabled, refetch } = useMemberCenter()
  const { storeId, deliveryType, deliveryAddress } = useStoreInfo()
  // A link from outside opens the page before a store is found.
  useNearestStore()
  const city = computed(() => deliveryAddress.value.city)

  const selectedIndex = ref(0)
  const own = computed(() => member.value?.current_rank)
  const ranks = computed(() => viewLevels(member.value?.rank_list, own.value))
  watch(() => own.value?.rank_id, (id) => {
    if (id)
      selectedIndex.value = Math.max(0, ranks.value.levels.findIndex(({ rank_id }) => rank_id === id))
  }, { immediate: true })
  const level = computed(() => ranks.value.levels[selectedIndex.value] ?? (own.value && { ...own.value, isLower: false, isHigher: false }))

  const benefits = useAnswer({
    queryKey: () => ['/api/user/memberbenefit', { city: city.value }],
    ask: options => getMemberBenefits(city.value, options),
    forMembers: true,
    enabled: () => Boolean(city.value),
  })
  const blocks = computed(() => {
    const found = benefits.answer.value?.find(({ rank_id }) => rank_id === level.value?.rank_id)
    return blocksOf(found?.benefit_list.filter(({ benefit_detail }) => benefit_detail.length) ?? [])
  })

  const rankId = computed(() => level.value?.rank_id)
  const points = useAnswer({
    queryKey: () => ['/api/scoreactivity/list', { storeId: storeId.value, deliveryType: deliveryType.value, currentRankId: rankId.value }],
    ask: options => getScoreActivityList({
      store_id: storeId.value,
      delivery_type: deliveryType.value,
      type: PointsExchangeType.GOODS,
      score_type: 0,
      label_type: 0,
      category_id: '',
      goods_name: '',
      rank_id: rankId.value ?? 0,
    }, options),
    forMembers: true,
    enabled: () => Boolean(storeId.value && level.value),
    reloadsOnShow: true,
  })
  const goods = computed(() => points.answer.value?.goods_list.slice(0, GOODS_SHOWN) ?? [])

  /** The page's load state. Goods for points don't hide a failure of the benefits, which are the main content. */
  const state = computed(() => {
    if (blocks.value.length)
      return 'there'
    if ((!member.value && isError.value) || benefits.state.value === 'error')
      return 'error'
    if (goods.value.length)
      return 'there'
    if (benefits.state.value === 'there')
      return member.value || isFetched.value ? 'empty' : 'loading'
    return benefits.state.value
  })

  return {
    member,
    levels: computed(() => ranks.value.levels),
    nextLevel: computed(() => ranks.value.nextLevel),
    selectedIndex,
    level,
    isOwnLevel: computed(() => level.value?.rank_id === own.value?.rank_id),
    colors: computed(() => colorsOf(level.value)),
    icons: computed(() => ranks.value.levels[selectedIndex.value]?.benefit_list?.filter(({ rule_icon }) => rule_icon) ?? []),
    blocks,
    goods,
    state,
    reloadBenefits: benefits.reload,
    reloadGoods: points.reload,
    /** Resolves when both requests have ended, even if they fail. */
    reload: () => Promise.allSettled([isEnabled.value && refetch(), benefits.renew()]),
  }
}
