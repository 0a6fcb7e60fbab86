import type { GoodsItem } from '@/api/goods'
import type { TrackEvent } from '@/utils/tracker/event-queue'
import { useSourceStore } from '@/store/modules/source'
import { useTrackerStore } from '@/store/modules/tracker'
import { describeGoods } from '@/utils/tracker/goods'

/** Records an event with the page, the user and the store as they are now; `undefined` leaves a field out. */
async function record(name: string, fields: TrackEvent = {}) {
  try {
    const tracker = useTrackerStore()
    tracker.addTrackToQueue({ ...await tracker.composeParams(name), ...fields })
  }
  catch (error) {
    console.error(`埋点${name}执行失败:`, error)
  }
}

/** Records an event that also tells which part of a screen the user came through. */
export function trackEvent(name: string, fields: TrackEvent = {}) {
  return record(name, { ...getSourceFields(), ...fields })
}

function getSourceFields() {
  const { module_name = '', function_id = '', function_name = '' } = useSourceStore().currentSource ?? {}
  return { module_name, function_id, function_name }
}

export function getTrackGoodsInfo(goods: GoodsItem, fields: TrackEvent = {}): TrackEvent {
  return { ...describeGoods(goods), ...getSourceFields(), ...fields }
}

/** Each call remembers its own last page view, which its page leave counts from. */
export function useTracker() {
  let viewedAt = 0

  const trackGoods = (name: string) => (goods: GoodsItem, fields?: TrackEvent) =>
    trackEvent(name, getTrackGoodsInfo(goods, fields))

  function trackPageView() {
    viewedAt = Date.now()
    return record('$MPPageShow')
  }

  async function trackPageLeave() {
    if (viewedAt)
      await record('$MPPageLeave', { stay_time: Math.floor((Date.now() - viewedAt) / 1000) })
  }

  return {
    trackPageView,
    trackPageLeave,
    trackTabItemTap: (module_name: string) => trackEvent('mp_zava_tab_item_clk', { module_name }),
    trackEvent,
    trackGoodsExposure: trackGoods('mp_zava_goods_card_imp'),
    trackGoodsClick: trackGoods('mp_zava_goods_card_clk'),
    trackShare: (from_type: string, fields?: TrackEvent) => record('share', { from_type, share_to: 'friends', ...fields }),
    getTrackGoodsInfo,
    trackAddToCart: trackGoods('mp_zava_goods_add_to_cart'),
    trackAddToCartCustom: (fields: TrackEvent) => record('mp_zava_goods_add_to_cart', fields),
    trackGoodsDetailBrowse: trackGoods('mp_zava_goods_detail_imp'),
  }
}
