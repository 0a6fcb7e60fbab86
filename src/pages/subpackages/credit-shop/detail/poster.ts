import type { PosterPen } from '@/utils/canvas-poster'
import type { Numeric } from '@/utils/numeric'
import { drawMemo, drawTag, write } from '@/components/modules/share/poster-words'
import { applyFillStyle } from '@/utils/canvas-poster'

/** What the shared picture says about a goods of the points shop. Numbers are written as the services send them. */
export interface PointsPoster {
  points: Numeric
  /** The money to pay in addition to the points. */
  price?: Numeric
  memo: string
}

export function drawWords(pen: PosterPen, { points, price, memo }: PointsPoster) {
  const labelWidth = drawTag(pen, '积分兑换')
  if (memo)
    drawMemo(pen, memo, labelWidth, '#FF7700')
  applyFillStyle(pen, '#FFFFFF')
  write(pen, `${points}积分${price ? `+¥${price}` : ''}`, 23, 375, '800 32px Arial')
}
