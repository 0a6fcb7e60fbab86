import type { FoundGoods } from '@/api/search'
import type { ProductListFilter } from '@/components/modules/goods/goods-list-filter/filter'
import type { CallOptions } from '@/utils/request/request'
import { computed, ref } from 'vue'
import { searchGoods } from '@/api/search'
import { getShownType } from '@/components/modules/goods/goods-list-filter/filter'
import { BusinessType } from '@/constants/goods'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { trackEvent } from '@/store/track-event'
import { refusalOf } from '@/utils/request/failure'
import { searchHistory } from '../search-words'

/** The options in the link to the results page. They are empty until the page has loaded. */
export interface SearchOptions {
  readonly keywords?: string
  /** The id of the suggestions that were shown for the keyword. */
  readonly request_id?: string
}

const listsOf = ({ list, lack_list }: FoundGoods) => [...list, ...lack_list]

/** Searches the current store for a keyword. The customer can filter and sort the results. */
export function useSearchResults(options: SearchOptions) {
  const { storeId, deliveryType, deliveryAddress } = useStoreInfo()

  const keyword = computed(() => options.keywords ?? '')
  const requestId = computed(() => options.request_id ?? '')
  const filter = ref<ProductListFilter>({ businessType: BusinessType.ALL })
  let isRemembered = false

  async function search(callOptions: CallOptions) {
    const { latitude, longitude } = deliveryAddress.value
    const { sortField, sortType, businessType } = filter.value
    try {
      const found = await searchGoods({
        store_id: storeId.value,
        delivery_type: deliveryType.value,
        is_new_structure: 1,
        keyword: keyword.value,
        from_request_id: requestId.value,
        sort_field: sortField,
        sort_type: sortType,
        business_type: businessType ?? -1,
        latitude,
        longitude,
      }, callOptions)
      if (!isRemembered)
        searchHistory.remember(keyword.value)
      isRemembered = true
      trackEvent('mp_zava_search_result', { keyword: keyword.value, submit_result: '成功', ret_items_cnt: listsOf(found).length })
      return found
    }
    catch (error) {
      trackEvent('mp_zava_search_result', { keyword: keyword.value, submit_result: '失败', ret_info: refusalOf(error).errmsg || '未知错误' })
      throw error
    }
  }

  const { answer, state, retry } = useStoreAnswer({
    queryKey: () => ['/api/store/goodssearch', {
      deliveryType: deliveryType.value,
      keyword: keyword.value,
      storeId: storeId.value,
      requestId: requestId.value,
      sortField: filter.value.sortField,
      sortType: filter.value.sortType,
      businessType: filter.value.businessType,
      address: deliveryAddress.value,
    }],
    ask: search,
    enabled: () => Boolean(keyword.value),
    keepsAnswer: true,
  })

  /** The business types that the filter offers. They stay until the next answer names others. */
  const businessTypes = computed<BusinessType[]>(shown => answer.value?.business_type ?? shown ?? [])

  return {
    keyword,
    filter,
    businessTypes,
    shownType: computed(() => getShownType(filter.value, businessTypes.value)),
    goodsList: computed(() => answer.value ? listsOf(answer.value) : []),
    parcelPicture: computed(() => answer.value?.category_title),
    hasNationwideHint: computed(() => answer.value?.is_show_nationwide_hint),
    /** False without a keyword, because nothing is searched for. */
    isLoading: computed(() => Boolean(keyword.value) && state.value === 'loading'),
    hasFailed: computed(() => state.value === 'error'),
    retry,
  }
}
