import type { FoundGoods } from '@/api/search'
import type { ProductListFilter } from '@/components/modules/goods/goods-list-filter/filter'
import type { CallOptions } from '@/utils/request/request'
import { useQuery } from '@tanstack/vue-query'
import { computed, ref } from 'vue'
import { searchGoods } from '@/api'
import { getShownType } from '@/components/modules/goods/goods-list-filter/filter'
import { BusinessType } from '@/constants/goods'
import { useStoreInfo } from '@/hooks/use-store-info'
import { useStoreQuery } from '@/hooks/use-store-query'
import { getShoppingContext } from '@/store/shopping-context'
import { trackEvent } from '@/store/track-event'
import { tellOnce } from '@/utils/query-client'
import { refusalOf } from '@/utils/request/failure'
import { searchHistory } from '../search-words'

/** What a search page asked for; filled when the page of results loads. */
export interface SearchOptions {
  readonly keywords?: string
  /** Of the suggestions that the keyword was taken from. */
  readonly request_id?: string
}

const listsOf = ({ list, lack_list }: FoundGoods = {}) => [...list ?? [], ...lack_list ?? []]

/** What the current store has for a keyword, as the customer filters and sorts it. */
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

  const query = useQuery({
    queryKey: ['/api/store/goodssearch', computed(() => ({
      deliveryType: deliveryType.value,
      keyword: keyword.value,
      storeId: storeId.value,
      requestId: requestId.value,
      sortField: filter.value.sortField,
      sortType: filter.value.sortType,
      businessType: filter.value.businessType,
      address: deliveryAddress.value,
    }))],
    queryFn: context => search(tellOnce(context)),
    enabled: () => Boolean(keyword.value && storeId.value),
    // The goods stay while they are sorted, but not those of another store.
    placeholderData: (shown, former) => former?.meta?.shopping === getShoppingContext() ? shown : undefined,
    meta: computed(() => ({ shopping: getShoppingContext() })),
    shallow: true,
  })
  const { isLoading, isError: hasFailed, retry } = useStoreQuery(query)

  /** The filter stays as it is until an answer tells otherwise. */
  const businessTypes = computed<BusinessType[]>(shown => query.data.value ? query.data.value.business_type ?? [] : shown ?? [])

  return {
    keyword,
    filter,
    businessTypes,
    shownType: computed(() => getShownType(filter.value, businessTypes.value)),
    goodsList: computed(() => listsOf(query.data.value)),
    parcelPicture: computed(() => query.data.value?.category_title),
    hasNationwideHint: computed(() => query.data.value?.is_show_nationwide_hint),
    isLoading,
    hasFailed,
    retry,
  }
}
