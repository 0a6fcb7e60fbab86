import type { PosterPen } from '@/utils/canvas-poster'
import { themeColors } from '@/constants/theme'
import { applyFillStyle } from '@/utils/canvas-poster'

const TAG = { top: 284, bottom: 325, radius: 24, padding: 15, baseline: 314 }
const MEMO_END = 440

/** Draws a text, and returns the x position of its end. */
export function write(pen: PosterPen, text: string, x: number, y: number, font: string) {
  pen.font = font
  pen.fillText(text, x, y)
  return x + pen.measureText(text).width
}

/** Draws the yellow label below the picture of the goods, and returns its width. */
export function drawTag(pen: PosterPen, text: string) {
  const { top, bottom, radius, padding, baseline } = TAG
  const font = 'bold 25px Arial'
  pen.font = font
  const width = pen.measureText(text).width + 2 * padding
  pen.beginPath()
  pen.moveTo(0, top)
  pen.arcTo(width, top, width, bottom, radius)
  pen.lineTo(width, bottom)
  pen.lineTo(0, bottom)
  pen.closePath()
  applyFillStyle(pen, '#FFDE00')
  pen.fill()
  applyFillStyle(pen, themeColors.neutral.text)
  write(pen, text, padding, baseline, font)
  return width
}

/** Draws a short description of the goods after the label, cut to the room that is left. */
export function drawMemo(pen: PosterPen, memo: string, tagWidth: number, color?: string) {
  pen.font = 'bold 25px Arial'
  const text = cutToWidth(pen, memo, MEMO_END - tagWidth)
  if (color)
    applyFillStyle(pen, color)
  pen.fillText(text, tagWidth + TAG.padding, TAG.baseline)
}

function cutToWidth(pen: PosterPen, text: string, width: number) {
  // Measures each character only once, because each measurement blocks the phone app's scripts.
  const widths = new Map<string, number>()
  let end = 0
  let kept = ''
  for (const character of text) {
    const own = widths.get(character) ?? pen.measureText(character).width
    widths.set(character, own)
    end += own
    if (end > width)
      return `${kept}...`
    kept += character
  }
  return kept
}
