import type { layOutReceipt } from './lay-out-receipt'
import type { PicturePen } from '@/utils/canvas-poster'
import { themeColors } from '@/constants/theme'
import { applyFillStyle, applyTextAlign } from '@/utils/canvas-poster'
import { LOGO, MARGIN, WIDTH } from './lay-out-receipt'

/** Draws the picture of a receipt that the customer can save, with the logo if there is one. */
export function drawReceipt<Picture>(pen: PicturePen<Picture>, [logo]: (Picture | undefined)[], { words, rules, height }: ReturnType<typeof layOutReceipt>) {
  applyFillStyle(pen, '#ffffff')
  pen.fillRect(0, 0, WIDTH, height)
  if (logo)
    pen.drawImage(logo, (WIDTH - LOGO.width) / 2, MARGIN, LOGO.width, LOGO.height)

  applyFillStyle(pen, themeColors.neutral.textQuaternary)
  for (const y of rules) {
    for (let x = MARGIN; x < WIDTH - MARGIN; x += 6)
      pen.fillRect(x, y, 3, 1)
  }

  for (const { text, x, y, align, size, color } of words) {
    pen.font = `${size}px sans-serif`
    applyTextAlign(pen, align)
    applyFillStyle(pen, color)
    pen.fillText(text, x, y)
  }
}
