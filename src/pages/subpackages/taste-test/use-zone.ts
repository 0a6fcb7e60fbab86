import { computed, ref } from 'vue'
import { getTryActivityGoodsList, getTryIndex } from '@/api/taste-tests'
import { TryActivityType } from '@/constants/goods'
import { useAnswer } from '@/hooks/page/use-answer'
import { onReturn } from '@/hooks/page/use-page-shown'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

const { Try, NewSold, FirstSale, OverTry } = TryActivityType

const TABS = [
  { key: Try, name: '商品测评' },
  { key: NewSold, name: '应季新品' },
  { key: FirstSale, name: '首购专享' },
]

const GOODS_LIST = '/api/tryactivity/goodslist'

/** The taste tests of the current store, and the open tab's goods. `getBlock` returns the tab from the page's link. */
export function useZone(getBlock: () => string | undefined) {
  const { storeId, deliveryType } = useStoreInfo()
  const shop = computed(() => ({ store_id: storeId.value, delivery_type: deliveryType.value }))

  const { answer: zone, state, retry } = useStoreAnswer({
    queryKey: () => ['/api/tryactivity/index', shop.value],
    ask: call => getTryIndex(shop.value, call),
    reloadsOnShow: true,
  })

  const chosen = ref<TryActivityType>()
  const tabs = computed(() => TABS.filter(({ key }) => zone.value?.show_blocks.includes(key)))
  const tab = computed(() => tabs.value.find(({ key }) => key === (chosen.value ?? getBlock())) ?? tabs.value.at(0))
  const isTrying = computed(() => tab.value?.key === Try)

  const tests = usePagedList({
    queryKey: () => [GOODS_LIST, Try, shop.value],
    fetchPage: async (page, count, call) => ({ list: await getTryActivityGoodsList({ ...shop.value, type: Try, page, count }, call) }),
    enabled: () => Boolean(storeId.value) && isTrying.value,
  })
  // The customer may have bought a portion, or reviewed one, before they come back.
  onReturn(tests.refetch)

  const askWhole = (type: TryActivityType) => (call: object) => getTryActivityGoodsList({ ...shop.value, type, page: 1 }, call)
  /**
   * The open tab, if its goods load all at once. Undefined for the tests, which load page by page: with the same key,
   * the cache would reload their pages with this request.
   */
  const wholeType = computed(() => isTrying.value ? undefined : tab.value?.key)
  const wholeList = useStoreAnswer({
    queryKey: () => [GOODS_LIST, wholeType.value, shop.value],
    ask: call => askWhole(wholeType.value ?? NewSold)(call),
    enabled: () => Boolean(wholeType.value),
  })

  /** Whether all tests are loaded. The goods that the customer has already tested follow after the last one. */
  const isListOver = computed(() => ['rows', 'empty'].includes(tests.state.value) && !tests.pageParams.value.hasNextPage)
  const { answer: tested } = useAnswer({
    queryKey: () => [GOODS_LIST, OverTry, shop.value],
    ask: askWhole(OverTry),
    forMembers: true,
    reloadsOnShow: true,
    enabled: () => isTrying.value && isListOver.value,
  })

  return {
    zone,
    state,
    retry,
    tabs,
    tab,
    isTrying,
    openTab: (type: TryActivityType) => chosen.value = type,
    tests,
    wholeList,
    tested: computed(() => isListOver.value ? tested.value ?? [] : []),
  }
}
