import type { GoodsItem } from '@/api/goods'
import type { BusinessType } from '@/constants/goods'
import type { TrackSource } from '@/store/modules/source'

export type CardTracking = TrackSource & Record<string, string>

export interface GoodsCardProps {
  goods: GoodsItem
  type?: 'horizontal' | 'vertical'
  size?: 'normal' | 'small' | 'mini'
  showBrand?: boolean
  showRank?: boolean
  /** The add button is a cart with the count on it, instead of a stepper. */
  showBadge?: boolean
  showTempZone?: boolean
  /** Also the width of a vertical card. */
  imgSize?: number
  fixedHeight?: number
  contPadding?: number
  contMarginLeft?: number
  radius?: number
  bgColor?: string
  /** Takes the place of the buttons. */
  statusImg?: string
  /** Text over the picture; an empty one hides the usual text. */
  invalidStatus?: string
  /** The count can be typed. */
  isEdit?: boolean
  /** Shown instead of the goods' count in the cart. */
  quantity?: number
  decreaseDisabled?: boolean
  increaseDisabled?: boolean
  isGrayedOut?: boolean
  priceLayout?: 'horizontal' | 'vertical'
  showFlashSaleBg?: boolean
  /** Decides whether a piece may be added, instead of the usual limits. */
  checkFn?: (goods: GoodsItem) => boolean
  enableTracking?: boolean
  /** Goes along with the card's events, and becomes the source of what follows a tap. */
  trackParams?: CardTracking
  customClass?: string
  showArrivalNoticeBtn?: boolean
  /** The goods joins a paid order. */
  isAppend?: boolean
  /** The slots "goods-tags", "goods-quantity" and "goods-price-quantity" take the place of these parts. */
  customTags?: boolean
  customQuantity?: boolean
  customPriceQuantity?: boolean
  /** The card stands in the gift-card shop. */
  electronicCardDetail?: boolean
  /** What the list holds that the card stands in. */
  businessTypeFilter?: BusinessType
  showGoodsType?: boolean
  showNearExpiryTag?: boolean
  disableNavigate?: boolean
}
