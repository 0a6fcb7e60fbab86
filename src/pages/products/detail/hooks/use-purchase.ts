import type { GoodsDetailPage } from './use-goods-detail'
import type { GoodsItem } from '@/api/goods'
import type { GoodsShopHandle } from '@/hooks/goods/use-goods-shop'
import { computed, ref } from 'vue'
import { useCartGoods } from '@/hooks/goods/use-cart-goods'
import { useGoodsAddCheck } from '@/hooks/goods/use-goods-add-check'
import { useGoodsCollection } from '@/hooks/goods/use-goods-collection'
import { useTracker } from '@/hooks/page/use-tracker'
import { useUserStore } from '@/store/modules/user'
import { isSameId, toNumber } from '@/utils/numeric'
import { describePurchase } from '../describe-purchase'

/** Adds the page's goods to the cart and to the favourites, and removes it from them. */
export function usePurchase({ detail, state, storeId, subject, refetch }: Pick<GoodsDetailPage, 'detail' | 'state' | 'storeId' | 'subject' | 'refetch'>) {
  const user = useUserStore()
  const { handleAddToCart, handleReduceFromCart } = useCartGoods()
  const { toggleCollection } = useGoodsCollection()
  const { trackEvent, getTrackGoodsInfo } = useTracker()

  const check = useGoodsAddCheck(detail, () => toNumber(detail.value?.cart_num))
  const purchase = computed(() => describePurchase(detail.value, {
    isFlashSale: check.isShowFlashSale.value,
    isFlashSoldOut: check.isFlashSoldOut.value,
    canSelectTime: check.isPresaleCanSelectTime.value,
  }))

  const goodsShop = ref<GoodsShopHandle>()
  /** The store that sells what a sheet offers. Undefined for recommended goods, which the current store sells. */
  const sheetStoreId = ref<string>()

  /** The services send no count for goods that is not in the cart, but the cart's badge needs a number. */
  const withCount = (goods: GoodsItem) => ({ ...goods, cart_num: purchase.value.count })

  function track(function_name: string) {
    trackEvent('mp_zava_goods_detail_clk', { ...detail.value && getTrackGoodsInfo(detail.value), function_name })
  }

  function chooseSpecification() {
    if (!detail.value)
      return
    sheetStoreId.value = storeId.value
    goodsShop.value?.handleSpecOpen(withCount(detail.value))
    track('选规格')
  }

  /** Whether the customer has to choose options first. A record from a goods list says only that there are some. */
  function needsChoice(goods: NonNullable<typeof detail.value>) {
    return Boolean(goods.property_list?.length) || (state.value === 'fromList' && Boolean(goods.property_id_list?.length || goods.temporary_goods_id))
  }

  async function add() {
    track('加入购物车')
    if (!user.isMember)
      return goodsShop.value?.handleLogin()
    const goods = detail.value
    if (!goods)
      return
    if (goods.temporary_goods?.length && !goods.taste_fresh_bill_id)
      return chooseSpecification()
    if (!check.checkBeforeAdd())
      return
    if (needsChoice(goods))
      return chooseSpecification()
    if (purchase.value.canSelectTime && (purchase.value.count < 1 || check.isPresaleTimeInvalid.value)) {
      sheetStoreId.value = storeId.value
      return goodsShop.value?.handleTimeOpen(withCount(goods))
    }
    await change(() => handleAddToCart(withCount(goods), { store_id: storeId.value, ...check.getPreSaleTimeParams() }))
  }

  async function reduce() {
    const goods = detail.value
    if (goods)
      await change(() => handleReduceFromCart(withCount(goods), { store_id: storeId.value }))
  }

  async function change(run: () => Promise<unknown>) {
    try {
      await run()
    }
    catch (error) {
      console.error(error)
    }
    if (purchase.value.changesWithCart)
      await refetch()
  }

  async function collect() {
    if (detail.value)
      await toggleCollection(detail.value, toNumber(detail.value.is_collection) > 0)
  }

  return {
    purchase,
    goodsShop,
    sheetStoreId,
    track,
    add,
    reduce,
    collect,
    chooseSpecification,
    refetchAfterSheet: (goods: GoodsItem) => isSameId(goods.goods_id, subject.goodsId) && refetch(),
    openRecommended(sheet: 'handleSpecOpen' | 'handleTimeOpen', goods: GoodsItem) {
      sheetStoreId.value = undefined
      goodsShop.value?.[sheet](goods)
    },
  }
}
