import type { GoodsItem } from '@/api/goods'
import type { TrackEvent } from '@/utils/tracker/event-queue'
import { useSourceStore } from '@/store/modules/source'
import { useTrackerStore } from '@/store/modules/tracker'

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
  const offerPrice = getOfferPrice(goods)
  const { goods_rank: rank } = goods
  return {
    sku_id: goods.key_id,
    sku_name: goods.name,
    sku_code: goods.code,
    goods_id: goods.goods_id,
    sku_parent_cat_id: goods.parent_id ?? '',
    sku_cat_id: goods.category_id,
    sku_cat_name: goods.category_name,
    sku_price: goods.retail_price,
    sale_type: 1,
    is_active: offerPrice === undefined ? '否' : '是',
    active_price: offerPrice ?? goods.retail_price,
    sku_tag_ids: [goods.goods_tag_id, rank?.rank_id].filter(Boolean).join(),
    sku_tag_names: [goods.goods_tag, rank?.name].filter(Boolean).join(),
    sale_status: goods.is_lack ? '售罄' : '未售罄',
    ...getSourceFields(),
    request_id: goods.request_id ?? '',
    ops_request_misc: goods.ops_request_misc ?? '',
    ...fields,
  }
}

/** What the goods costs on offer; none: it is not on offer. */
function getOfferPrice({ taste_fresh_price, promotion_price, retail_price }: GoodsItem) {
  if (taste_fresh_price !== undefined && taste_fresh_price !== '')
    return taste_fresh_price
  const promotion = Number(promotion_price)
  return promotion && promotion < Number(retail_price) ? promotion_price : undefined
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
