import type { Ref } from 'vue'
import type { PointsGoodsDetail } from '@/api/points-shop'
import type { ShareCard } from '@/components/modules/product-detail/use-share-tap'
import type PosterCanvas from '@/components/modules/share/PosterCanvas.vue'
import { computed, ref, watch } from 'vue'
import { appConfig } from '@/constants/app'
import { useShareImageCache } from '@/hooks/share/use-share-image-cache'
import { isSet } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'
import { clearShareImageCache } from '@/utils/wechat-share'
import { drawWords } from '../poster'

/** Makes the cards with which the customer shares a goods of the points shop. */
export function usePointsShare(goods: Ref<PointsGoodsDetail | undefined>, getItemId: () => string) {
  const poster = ref<InstanceType<typeof PosterCanvas>>()
  const { build, reset } = useShareImageCache(async () => {
    const { pic_url_more, score_num, other_price, memo } = goods.value ?? {}
    return poster.value?.draw({
      background: `${appConfig.imgUrl}/imgs/goods_share_bg_credit.png`,
      picture: pic_url_more?.[0] ?? '',
      write: pen => drawWords(pen, {
        points: score_num,
        price: isSet(other_price) ? other_price : undefined,
        memo: [memo ?? []].flat().join(' | '),
      }),
    })
  })
  watch(goods, () => {
    reset()
    clearShareImageCache()
  })

  const shareCard = computed<ShareCard | undefined>(() => goods.value && {
    name: goods.value.name,
    image: goods.value.pic_url_more?.[0] ?? '',
    path: pageUrl('/pages/subpackages/credit-shop/detail/index', { id: getItemId() }),
    getImage: build,
  })

  /** Returns the card for the mini program, which needs it at once. The drawn picture follows in `promise`. */
  function getShareMessage() {
    const card = shareCard.value
    if (!card)
      throw new Error('没有商品数据，无法分享')
    const message = { title: card.name, path: card.path, imageUrl: card.image }
    return { ...message, promise: card.getImage().then(picture => ({ ...message, imageUrl: picture ?? card.image })) }
  }

  return { poster, shareCard, getShareMessage }
}
