/*
 * Turns taps on a card into navigation and, if tracking is on, into exposure and click events. The
 * settings are read again at each tap, but whether the card is observed is decided once during
 * setup. A list can share a set of goods already seen through provide and inject, so that its
 * redrawn cards stay silent.
 */
import type { InjectionKey } from 'vue'
import type { GoodsCardProps } from './props'
import type { GoodsItem } from '@/api/goods'
import { debounce, throttle } from 'es-toolkit'
import { inject, onUnmounted, provide } from 'vue'
import { useIntersectionObserver } from '@/hooks/page/use-intersection-observer'
import { useTracker } from '@/hooks/page/use-tracker'
import { useSourceStore } from '@/store/modules/source'
import { openPage } from '@/utils/navigation'
import { pageUrl } from '@/utils/page-options'
import { getDetailPage } from './open-goods'

export type CardSettings = Pick<GoodsCardProps, 'goods' | 'enableTracking' | 'trackParams' | 'electronicCardDetail' | 'disableNavigate'>
  & Required<Pick<GoodsCardProps, 'businessTypeFilter'>>

const TAP_INTERVAL = 100
const RANK_DELAY = 300

/**
 * Holds the goods objects themselves, not their ids, so a new object for the same goods counts as
 * unseen. Being weak, the set doesn't keep dropped goods in memory.
 */
const SEEN_GOODS: InjectionKey<WeakSet<GoodsItem>> = Symbol('seen goods')

/** For a list that draws only the cards near the screen: a card that comes back is not reported as seen again. */
export const rememberSeenGoods = () => provide(SEEN_GOODS, inject(SEEN_GOODS, () => new WeakSet(), true))

/** Opens the pages to which a goods card leads. With `enableTracking`, also reports when the card is seen or tapped. */
export function useGoodsCard(settings: CardSettings, onProduct: () => void) {
  const { trackGoodsExposure, trackGoodsClick } = useTracker()
  const elementId = settings.enableTracking ? `goods-card-${settings.goods.key_id}` : undefined

  // The explicit default keeps Vue from warning when no list around the card provides the set.
  const seen = inject(SEEN_GOODS, undefined)
  if (elementId && !seen?.has(settings.goods)) {
    useIntersectionObserver({
      selector: `#${elementId}`,
      observeAll: false,
      onExpose: () => {
        seen?.add(settings.goods)
        trackGoodsExposure(settings.goods, settings.trackParams)
      },
    })
  }

  // Only the leading edge fires: the first tap acts immediately, and a second one within 100 ms is
  // lost rather than delayed.
  const open = throttle(() => {
    const { goods, enableTracking, trackParams, electronicCardDetail, businessTypeFilter, disableNavigate } = settings
    if (disableNavigate)
      return
    if (enableTracking) {
      // Set before the page opens, so that events there can already name this source.
      if (trackParams)
        useSourceStore().setSource(trackParams)
      trackGoodsClick(goods, trackParams)
    }
    const page = getDetailPage(goods, { isGiftCard: electronicCardDetail, businessTypeFilter })
    if (!page)
      return
    if (page.isProduct)
      onProduct()
    openPage(page.url)
  }, TAP_INTERVAL, { edges: ['leading'] })

  const openRank = debounce(() => {
    const rank = settings.goods.goods_rank
    if (rank)
      openPage(pageUrl('/pages/rank/detail/index', { rank_id: rank.rank_id }))
  }, RANK_DELAY)
  // Drops a rank page still waiting out its 300 ms, so it can't open after the card is gone.
  onUnmounted(openRank.cancel)

  return { elementId, open, openRank }
}
