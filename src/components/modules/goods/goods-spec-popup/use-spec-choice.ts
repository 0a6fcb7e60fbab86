import type { GoodsItem } from '@/api/goods'
import type { GoodsSpecs, PropertyValue } from '@/api/goods-specs'
import type { BusinessType } from '@/constants/goods'
import type { SelectedProperty } from '@/hooks/goods/use-handle-goods'
import { computed, ref, shallowRef } from 'vue'
import { getGoodsSpecs } from '@/api/goods-specs'
import { SPECIAL_CART_TYPES } from '@/constants/goods'
import { SELECTED_PROPERTY_KEY } from '@/hooks/goods/use-handle-goods'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { isCartLine } from '@/utils/goods'
import { newestWanted } from '@/utils/late-answers'
import { storage } from '@/utils/storage'
import { applyOffer, applyOwnOffer, getUnitPrice, isInStock, pickEntry } from './spec-rules'

/** A goods of a list, or a line of the cart with the properties chosen for it. */
export interface SpecPopupGoods extends GoodsItem {
  property_list?: { id?: number | string }[] | null
}

export interface ChoiceSettings {
  showBatch?: boolean
  isTasteTest?: boolean
  /** The store to buy from, when it is not the current one. */
  storeId?: number | string
}

/** Which batch, spec and properties of a goods the customer wants, and how many pieces. */
export function useSpecChoice(settings: ChoiceSettings) {
  const { storeId, getShopFields } = useStoreInfo()

  /** The goods or cart line that the sheet was opened for. */
  const opened = shallowRef<SpecPopupGoods>()
  const isModify = computed(() => opened.value !== undefined && isCartLine(opened.value))
  const entries = shallowRef<GoodsSpecs[]>([])
  const chosen = shallowRef<GoodsSpecs>()
  /** The chosen value of each property group; undefined for a group without values. */
  const valueOfGroup = shallowRef<(PropertyValue | undefined)[]>([])
  const quantity = ref(1)

  const values = computed(() => valueOfGroup.value.filter(value => value !== undefined))
  const spec = computed(() => chosen.value?.specs_list.find(({ goods_id }) => goods_id === chosen.value?.goods_id))
  const unitPrice = computed(() => chosen.value ? getUnitPrice(chosen.value, values.value) : '0')
  const description = computed(() => {
    const names = values.value.map(({ value_name }) => value_name)
    return (spec.value && isInStock(spec.value) ? [spec.value.specs_name, ...names] : names).join(' / ')
  })
  const batches = computed(() => {
    const isOffered = settings.showBatch && !settings.isTasteTest && !opened.value?.try_activity_id
    return isOffered && entries.value.length > 1 ? entries.value : []
  })

  const isLoading = ref(false)
  const hasFailed = ref(false)
  const ask = newestWanted()

  /** Hands the answer to `take`, unless something else was requested or the sheet was closed meanwhile. */
  async function load<Answer>(request: Promise<Answer>, take: (answer: Answer) => void) {
    const isWanted = ask()
    isLoading.value = true
    hasFailed.value = false
    try {
      const answer = await request
      if (isWanted())
        take(answer)
    }
    catch (error) {
      console.error('获取商品规格失败：', error)
      if (isWanted())
        hasFailed.value = true
    }
    if (isWanted())
      isLoading.value = false
  }

  function dropLoad() {
    ask()
    isLoading.value = false
  }

  const fetchEntries = (goods_id: string, business_type?: BusinessType) =>
    getGoodsSpecs({ ...getShopFields(), store_id: String(settings.storeId || storeId.value), goods_id, business_type })

  function choose(all: GoodsSpecs[], entry: GoodsSpecs, wanted?: SelectedProperty | null) {
    const { request_id, ops_request_misc, cart_num, quantity: linePieces = 1 } = opened.value ?? {}
    const wantedIds = wanted?.goodsId === entry.goods_id && isInStock(entry) ? wanted.propertyIdList.map(String) : []

    entries.value = all.map(one => one.goods_id === entry.goods_id ? entry : one)
    chosen.value = {
      ...entry,
      request_id: request_id || entry.request_id,
      ops_request_misc: ops_request_misc || entry.ops_request_misc,
    }
    valueOfGroup.value = entry.property_list.map(({ valueList }): PropertyValue | undefined =>
      valueList.find(({ property_value_id }) => wantedIds.includes(String(property_value_id))) ?? valueList[0])
    quantity.value = isModify.value ? cart_num ?? linePieces : 1
  }

  function start(goods: SpecPopupGoods) {
    clear()
    // A copy, so that two openings for the same goods can be told apart.
    opened.value = { ...goods }
    const answers = Promise.all([fetchEntries(goods.goods_id, goods.business_type), readWantedProperties(goods)])
    return load(answers, ([all, wanted]) => {
      if (!all.length)
        return
      const entry = applyOffer(pickEntry(all, goods.goods_id), goods)
      const isFixed = settings.isTasteTest || Boolean(entry.try_activity_id) || isSpecialLine(goods)
      choose(all, isFixed ? keepOwnSpec(entry) : entry, wanted)
    })
  }

  /** A batch can be changed while an earlier change still loads, a spec can not. */
  function selectSpec(goodsId: string, businessType: BusinessType | undefined, kind: 'batch' | 'spec') {
    if (kind === 'spec' && isLoading.value)
      return
    // The customer went back to the current choice, so the change that still loads is dropped.
    if (goodsId === chosen.value?.goods_id)
      return dropLoad()
    return load(fetchEntries(goodsId, businessType), all => all.length && choose(all, applyOwnOffer(pickEntry(all, goodsId))))
  }

  function selectProperty(groupIndex: number, valueIndex: number) {
    const value = chosen.value?.property_list[groupIndex]?.valueList[valueIndex]
    if (value)
      valueOfGroup.value = valueOfGroup.value.map((one, index) => index === groupIndex ? value : one)
  }

  function clear() {
    dropLoad()
    opened.value = undefined
    entries.value = []
    chosen.value = undefined
    valueOfGroup.value = []
    quantity.value = 1
  }

  return {
    opened,
    isModify,
    chosen,
    spec,
    values,
    quantity,
    unitPrice,
    description,
    batches,
    isLoading,
    hasFailed,
    start,
    selectSpec,
    selectProperty,
    dropLoad,
    clear,
  }
}

function isSpecialLine(goods: GoodsItem) {
  return isCartLine(goods) && goods.cart_type !== undefined && SPECIAL_CART_TYPES.has(goods.cart_type)
}

function keepOwnSpec(entry: GoodsSpecs) {
  return { ...entry, specs_list: entry.specs_list.filter(({ goods_id }) => goods_id === entry.goods_id) }
}

/** Returns the properties of the cart line, or else those that the customer chose last, for whichever goods. */
async function readWantedProperties(goods: SpecPopupGoods): Promise<SelectedProperty | null> {
  if (!isCartLine(goods))
    return storage.get<SelectedProperty>(SELECTED_PROPERTY_KEY)
  return { goodsId: goods.goods_id, propertyIdList: (goods.property_list ?? []).flatMap(({ id }) => id ?? []) }
}
