import type { PosterPen } from '@/utils/canvas-poster'
import type { Numeric } from '@/utils/numeric'
import { drawMemo, drawTag, write } from '@/components/modules/share/poster-words'
import { applyFillStyle } from '@/utils/canvas-poster'

/** What a shared card says of a goods for points, as the services write it. */
export interface PointsPoster {
  points: Numeric
  /** To be paid beside the points. */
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
