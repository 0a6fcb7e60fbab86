import type { ReceiptRow } from './receipt-rows'
import type { PicturePen, PosterPen } from '@/utils/canvas-poster'
import { themeColors } from '@/constants/theme'
import { applyFillStyle } from '@/utils/canvas-poster'

const WIDTH = 360
const MARGIN = 12
const LOGO = { width: 120, height: 40 }
const HEIGHTS: Record<ReceiptRow['kind'], number> = { pair: 30, title: 36, note: 30, heads: 26, rule: 14, goods: 56 }

const { text, textSecondary, textTertiary, textQuaternary } = themeColors.neutral

/** Where the columns of the goods end, but for the first, which begins at the margin. */
const COLUMNS = { price: 210, count: 265, amount: WIDTH - MARGIN }

/** Other cards than the one that paid are nobody's business on a picture that is shown around. */
const isOnPicture = (row: ReceiptRow) => row.kind !== 'pair' || row.link !== 'cards'

export function measureReceipt(rows: ReceiptRow[]) {
  const height = rows.filter(isOnPicture).reduce((sum, { kind }) => sum + HEIGHTS[kind], 0)
  return { width: WIDTH, height: height + LOGO.height + 4 * MARGIN }
}

interface Style { size?: number, color?: string }

function createWriter(pen: PosterPen) {
  function prepare({ size = 14, color = text }: Style) {
    pen.font = `${size}px sans-serif`
    applyFillStyle(pen, color)
  }
  return {
    left(words: string, x: number, y: number, style: Style = {}) {
      prepare(style)
      pen.fillText(words, x, y)
    },
    right(words: string, x: number, y: number, style: Style = {}) {
      prepare(style)
      pen.fillText(words, x - pen.measureText(words).width, y)
    },
    middle(words: string, y: number, style: Style = {}) {
      prepare(style)
      pen.fillText(words, (WIDTH - pen.measureText(words).width) / 2, y)
    },
    /** As much of it as fits. */
    cut(words: string, width: number) {
      prepare({})
      let kept = [...words]
      while (kept.length && pen.measureText(kept.join('')).width > width)
        kept = kept.slice(0, -1)
      return kept.length < [...words].length ? `${kept.slice(0, -1).join('')}…` : words
    },
  }
}

/** The receipt as its buyer keeps it. */
export function drawReceipt<Picture>(pen: PicturePen<Picture>, [logo]: Picture[], rows: ReceiptRow[]) {
  const { width, height } = measureReceipt(rows)
  applyFillStyle(pen, '#ffffff')
  pen.fillRect(0, 0, width, height)
  pen.drawImage(logo, (width - LOGO.width) / 2, MARGIN, LOGO.width, LOGO.height)

  const write = createWriter(pen)
  let y = LOGO.height + 2 * MARGIN
  for (const row of rows.filter(isOnPicture)) {
    drawRow(pen, write, row, y)
    y += HEIGHTS[row.kind]
  }
}

function drawRow(pen: PosterPen, write: ReturnType<typeof createWriter>, row: ReceiptRow, top: number) {
  const base = top + 20
  const { price, count, amount } = COLUMNS
  const small = { size: 12, color: textSecondary }
  switch (row.kind) {
    case 'pair':
      write.left(row.label, MARGIN, base)
      return write.right(row.value, amount, base)
    case 'title':
      return write.middle(`——— ${row.text} ———`, base + 4, { size: 13, color: textTertiary })
    case 'note':
      return write.left(row.text, MARGIN, base, { size: 11, color: textTertiary })
    case 'heads':
      write.left('商品名称', MARGIN, base - 4, { size: 12 })
      write.right('单价', price, base - 4, { size: 12 })
      write.right('数量', count, base - 4, { size: 12 })
      return write.right('金额', amount, base - 4, { size: 12 })
    case 'rule':
      applyFillStyle(pen, textQuaternary)
      for (let x = MARGIN; x < amount; x += 6)
        pen.fillRect(x, top + 6, 3, 1)
      return
    case 'goods':
      write.left(write.cut(row.name, price - 60 - MARGIN), MARGIN, base)
      write.right(row.price, price, base)
      write.right(row.count, count, base)
      write.right(row.amount, amount, base)
      write.left(row.code, MARGIN, base + 22, small)
      if (row.returned)
        write.left(row.returned, MARGIN + 110, base + 22, { size: 12, color: themeColors.red.red10 })
      return write.right(row.discount, amount, base + 22, small)
  }
}
