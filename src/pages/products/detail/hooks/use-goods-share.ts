import type { Ref } from 'vue'
import type { Purchase } from '../describe-purchase'
import type { SharedGoods } from '../share-poster'
import type { GoodsDetailPage } from './use-goods-detail'
import type QorToast from '@/components/base/qor-toast/index.vue'
import type { ShareCard } from '@/components/modules/product-detail/use-share-tap'
import type PosterCanvas from '@/components/modules/share/PosterCanvas.vue'
import { computed, ref, watch } from 'vue'
import { recordGoodsShare } from '@/api/goods-detail'
import { useGoodsPrice } from '@/hooks/goods/use-goods-price'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useShareImageCache } from '@/hooks/share/use-share-image-cache'
import { toNumber } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'
import { clearShareImageCache } from '@/utils/wechat-share'
import { drawTextAndPrice, getPosterStyle } from '../share-poster'

/** Makes the share cards that lead friends to the goods, in the store where the customer found it. */
export function useGoodsShare({ detail, storeId, purchase }: Pick<GoodsDetailPage, 'detail' | 'storeId'> & { purchase: Ref<Purchase> }) {
  const { deliveryAddress } = useStoreInfo()
  const { whenOnTop } = usePageMoves()

  const poster = ref<InstanceType<typeof PosterCanvas>>()
  const thanks = ref<InstanceType<typeof QorToast>>()
  const { build, reset } = useShareImageCache(drawPoster)
  watch(detail, () => {
    reset()
    clearShareImageCache()
  })

  const { currentPrice, originalPrice, showTemporaryPrice } = useGoodsPrice(detail)
  /** What the picture on the share card shows. Without a price, there is no such picture. */
  const sharedGoods = computed<SharedGoods | undefined>(() => {
    if (!detail.value || !currentPrice.value)
      return
    const { pic_url, memo, weight_unit_price, discount_desc, promotion_label, business_type } = detail.value
    return {
      isLimitedTimeBuy: purchase.value.isFlashSale,
      imageUrl: pic_url,
      currentPrice: currentPrice.value,
      originalPrice: originalPrice.value,
      showTemporaryPrice: showTemporaryPrice.value,
      unitPrice: toNumber(weight_unit_price),
      memo: Array.isArray(memo) ? memo.join(' | ') : memo,
      tag: discount_desc || promotion_label?.[0]?.label_name,
      businessType: business_type,
    }
  })

  async function drawPoster() {
    const goods = sharedGoods.value
    return goods && poster.value?.draw({
      background: getPosterStyle(goods)?.background ?? '',
      picture: goods.imageUrl ?? '',
      write: pen => drawTextAndPrice(pen, goods),
    })
  }

  const shareCard = computed<ShareCard | undefined>(() => detail.value && {
    name: detail.value.name,
    image: detail.value.pic_url,
    path: pageUrl('pages/products/detail/index', {
      code: detail.value.code,
      storeId: storeId.value,
      businessTypeFilter: detail.value.business_type,
    }),
    getImage: build,
  })

  async function recordShare() {
    try {
      const answer = await recordGoodsShare({
        store_id: toNumber(storeId.value),
        h6_uuid: toNumber(detail.value?.h6_uuid),
        city: deliveryAddress.value.city,
      })
      // Waits until the customer is back, because they may still be in WeChat.
      if (answer?.title)
        whenOnTop(() => thanks.value?.show(answer.title ?? ''))
    }
    catch (error) {
      console.error('分享记录失败:', error)
    }
  }

  /** Returns the share card of the mini program, which needs it at once. `promise` may bring a better picture later. */
  function getShareMessage() {
    const card = shareCard.value
    if (!card)
      throw new Error('没有商品数据，无法分享')
    recordShare()
    const message = { title: card.name, path: `/${card.path}`, imageUrl: card.image }
    return { ...message, promise: card.getImage().then(picture => ({ ...message, imageUrl: picture ?? card.image })) }
  }

  return { poster, thanks, sharedGoods, shareCard, recordShare, getShareMessage }
}
