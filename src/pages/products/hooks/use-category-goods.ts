import type { FilteredGoods } from '@/api/category'
import type { GoodsItem } from '@/api/goods'
import type { ProductListFilter } from '@/components/modules/goods/goods-list-filter/filter'
import type { BusinessType } from '@/constants/goods'
import type { DeliveryAddress } from '@/store/modules/address'
import { useQuery } from '@tanstack/vue-query'
import { computed, ref, watch } from 'vue'
import { getCategoryGoods } from '@/api/category'
import { getShownType } from '@/components/modules/goods/goods-list-filter/filter'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { isSet } from '@/utils/numeric'
import { tellOnce } from '@/utils/query-client'

interface Shelf {
  storeId: string
  deliveryType: number
  productListQueryKey: ProductListFilter
  deliveryAddress: DeliveryAddress
}

interface GoodsSettings {
  secondaryId: string
  businessType: BusinessType | null
}

const isSoldOut = ({ is_lack }: GoodsItem) => isSet(is_lack)

/** Removes all sold-out goods from a list except the first one. */
export function foldSoldOut(list: GoodsItem[]) {
  const first = list.find(isSoldOut)
  return list.filter(goods => goods === first || !isSoldOut(goods))
}

/** The goods of a category as the customer filters and sorts them. */
export function useCategoryGoods(settings: GoodsSettings) {
  const { storeId, deliveryType, deliveryAddress } = useStoreInfo()

  /** How the goods are sorted. Reset for each category, unlike `businessType`, which also applies to the next one. */
  const sorting = ref<Pick<ProductListFilter, 'sortField' | 'sortType'>>({})
  const isFolded = ref(true)
  watch(() => settings.secondaryId, () => {
    sorting.value = {}
    isFolded.value = true
  }, { flush: 'sync' })

  const filter = computed<ProductListFilter>(() => ({
    categoryId: settings.secondaryId,
    ...sorting.value,
    businessType: settings.businessType,
  }))

  const isSameShelf = (former?: Shelf) => former?.productListQueryKey.categoryId === settings.secondaryId
    && former.storeId === storeId.value && former.deliveryType === deliveryType.value

  // A getter, because the cache calls `placeholderData` again only if it is a new function.
  const query = useQuery<FilteredGoods, Error, FilteredGoods, readonly [string, Shelf]>(() => ({
    queryKey: ['/api/store/categorygoods', {
      storeId: storeId.value,
      deliveryType: deliveryType.value,
      productListQueryKey: filter.value,
      deliveryAddress: deliveryAddress.value,
    }] as const,
    queryFn: context => getCategoryGoods({
      category_id: settings.secondaryId,
      store_id: storeId.value,
      delivery_type: deliveryType.value,
      promotion_category: 0,
      sort_field: filter.value.sortField,
      sort_type: filter.value.sortType,
      business_type: filter.value.businessType ?? -1,
      latitude: deliveryAddress.value.latitude,
      longitude: deliveryAddress.value.longitude,
    }, tellOnce(context)),
    enabled: () => Boolean(storeId.value) && isSet(settings.secondaryId),
    // The goods stay while the same category is filtered or sorted, but not while another category or store loads.
    placeholderData: (shown, former) => isSameShelf(former?.queryKey[1]) ? shown : undefined,
    shallow: true,
  }))

  const list = computed(() => query.data.value?.list ?? [])
  const folded = computed(() => foldSoldOut(list.value))
  /** The kinds of goods in the filter bar. They stay until the next category's answer has arrived. */
  const businessTypes = computed<BusinessType[]>(shown => query.data.value?.business_type ?? shown ?? [])

  return {
    filter,
    sorting,
    isFolded,
    businessTypes,
    shownType: computed(() => getShownType(filter.value, businessTypes.value)),
    goodsList: computed(() => isFolded.value ? folded.value : list.value),
    hiddenCount: computed(() => isFolded.value ? list.value.length - folded.value.length : 0),
    parcelPicture: computed(() => query.data.value?.category_title),
    hasNationwideHint: computed(() => query.data.value?.is_show_nationwide_hint),
    isLoading: query.isPending,
    isError: computed(() => !query.data.value && query.isError.value),
    retry: () => query.refetch(),
  }
}
