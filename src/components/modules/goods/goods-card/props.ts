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
  /** The add button is a cart icon with the count on it, instead of a stepper. */
  showBadge?: boolean
  showTempZone?: boolean
  /** The width and height of the picture, and the width of a vertical card, in design pixels. */
  imgSize?: number
  fixedHeight?: number
  contPadding?: number
  contMarginLeft?: number
  radius?: number
  bgColor?: string
  /** The address of a picture that is shown instead of the buttons. */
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
  /** Fields for the card's tracking events. After a tap, they are also the source that later events name. */
  trackParams?: CardTracking
  customClass?: string
  showArrivalNoticeBtn?: boolean
  /** The goods is offered as an addition to a paid order. */
  isAppend?: boolean
  /** These three replace parts of the card with the slots "goods-tags", "goods-quantity" and "goods-price-quantity". */
  customTags?: boolean
  customQuantity?: boolean
  customPriceQuantity?: boolean
  /** The card is shown in the gift-card shop. */
  electronicCardDetail?: boolean
  /** The kind of goods that the list around the card shows. */
  businessTypeFilter?: BusinessType
  showGoodsType?: boolean
  showNearExpiryTag?: boolean
  disableNavigate?: boolean
}
