import type { PosterPen } from '@/utils/canvas-poster'
import type { Numeric } from '@/utils/numeric'
import { drawMemo, drawTag, write } from '@/components/modules/share/poster-words'
import { appConfig } from '@/constants/app'
import { BusinessType } from '@/constants/goods'
import { themeColors } from '@/constants/theme'
import { addRoundedRectPath, applyFillStyle } from '@/utils/canvas-poster'
import { formatPrice, getPriceDecimal, getPriceInteger } from '@/utils/format'
import { isSet } from '@/utils/numeric'

/** What a shared card shows of a goods. */
export interface SharedGoods {
  /** It is on a flash sale. */
  isLimitedTimeBuy?: boolean
  imageUrl?: string
  currentPrice?: Numeric
  originalPrice?: Numeric
  memo?: string
  tag?: string
  /** The price of one jin (500 g) if the goods is weighed, otherwise 0. */
  unitPrice?: number
  /** The price is the lowest of several. */
  showTemporaryPrice?: boolean
  businessType?: BusinessType
}

interface PosterStyle { background: string, tag?: string, memoColor: string }

const PRICE_BASELINE = 380
const WHITE = '#FFFFFF'

/** Returns how the poster looks. Goods from a list with several kinds of delivery have no poster. */
export function getPosterStyle({ businessType, isLimitedTimeBuy, tag }: SharedGoods): PosterStyle | undefined {
  switch (businessType) {
    case BusinessType.INSTANT_DELIVERY:
      return isLimitedTimeBuy
        ? { background: `${appConfig.imgUrl}/imgs/goods_share_bg_red.png`, tag, memoColor: themeColors.red.red10 }
        : { background: `${appConfig.imgUrl}/imgs/goods_share_bg_green.png`, tag, memoColor: themeColors.green.green10 }
    case BusinessType.PRE_SALE:
      return { background: `${appConfig.imgUrl}/imgs/goods_share_bg_book.png`, tag: '预售', memoColor: themeColors.blue.blue10 }
    case BusinessType.NATIONWIDE_DELIVERY:
      return { background: `${appConfig.imageUrl}/imgs/products/detail/nationwide-share.png`, tag: '全国送', memoColor: themeColors.orange.orange10 }
  }
}

export function drawTextAndPrice(pen: PosterPen, goods: SharedGoods) {
  if (goods.unitPrice)
    drawUnitPrice(pen, goods.unitPrice)
  const style = getPosterStyle(goods)
  const tagWidth = style?.tag ? drawTag(pen, style.tag) : 0
  drawMemo(pen, goods.memo ?? '', tagWidth, style?.memoColor)
  drawPrice(pen, goods)
}

function drawUnitPrice(pen: PosterPen, unitPrice: number) {
  const text = `散称退差价 ¥${unitPrice}/斤`
  const font = 'bold 20px Arial'
  pen.font = font
  addRoundedRectPath(pen, 18, 242, pen.measureText(text).width + 20, 34, 8)
  applyFillStyle(pen, 'rgba(0,0,0,.4)')
  pen.fill()
  applyFillStyle(pen, WHITE)
  write(pen, text, 28, 266, font)
}

function drawPrice(pen: PosterPen, { currentPrice, originalPrice, showTemporaryPrice }: SharedGoods) {
  applyFillStyle(pen, WHITE)
  let end = write(pen, '¥', 23, PRICE_BASELINE, '800 30px Arial')
  end = write(pen, String(getPriceInteger(currentPrice)), end, PRICE_BASELINE, '800 48px Arial')
  const decimals = getPriceDecimal(currentPrice)
  if (decimals)
    end = write(pen, decimals, end, PRICE_BASELINE, '800 32px Arial')
  if (showTemporaryPrice)
    end = write(pen, '起', end + 2, PRICE_BASELINE - 2, '800 28px Arial')
  if (!isSet(originalPrice))
    return

  const start = end + 10
  applyFillStyle(pen, 'rgba(255,255,255,.5)')
  end = write(pen, `¥${formatPrice(originalPrice)}`, start, PRICE_BASELINE, '400 30px Arial')
  pen.fillRect(start, PRICE_BASELINE - 10, end - start, 1)
}
