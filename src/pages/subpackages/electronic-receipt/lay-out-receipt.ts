import type { ReceiptGoods, ReceiptRow } from './receipt-rows'
import { themeColors } from '@/constants/theme'

export const WIDTH = 360
export const MARGIN = 12
export const LOGO = { width: 120, height: 40 }

/** A text on the picture. `x` is its left end, right end or middle, depending on `align`; `y` is its baseline. */
export interface Words {
  text: string
  x: number
  y: number
  align: 'left' | 'right' | 'center'
  size: number
  color: string
}

const { textSecondary, textTertiary } = themeColors.neutral
const LINE = 20
const GAP = 6
const RIGHT = WIDTH - MARGIN

/** The right ends of the goods' columns. The column before them, with the names, begins at the margin. */
const COLUMNS = { price: 196, count: 254, amount: RIGHT }

/** Returns the approximate width of a letter, in ems. It would take a phone too long to measure each line. */
function emsOf(letter: string) {
  if (letter > '\u2E7F')
    return 1
  return /[\s.,:;'|!()[\]il]/.test(letter) ? 0.4 : 0.65
}

export const widthOf = (words: string, size: number) => [...words].reduce((width, letter) => width + emsOf(letter) * size, 0)

/** The pieces between which a line may break: single Chinese characters, spaces, and whole words of other letters. */
const PIECES = /[\u{2E80}-\u{10FFFF}\s]|[^\s\u{2E80}-\u{10FFFF}]+/gu

/** Breaks a text into lines. If it needs more than `mostLines`, the last one ends with "…". */
function wrap(words: string, width: number, size: number, mostLines = Infinity) {
  const fits = (line: string) => widthOf(line, size) <= width
  const pieces = (words.match(PIECES) ?? []).flatMap(piece => fits(piece) ? piece : [...piece])
  const lines = ['']
  for (const piece of pieces) {
    const line = lines[lines.length - 1]
    if (fits(line + piece))
      lines[lines.length - 1] += piece
    else if (lines.length < mostLines)
      lines.push(piece.trim())
    else
      return [...lines.slice(0, -1), `${[...line].slice(0, -1).join('')}…`]
  }
  return lines
}

/** Whether a row is on the picture. The link to the customer's cards is not, because others may see the picture. */
const isOnPicture = (row: ReceiptRow) => row.kind !== 'pair' || row.link !== 'cards'

/** Computes where each text and each dashed line is on the picture of a receipt, and how high the picture is. */
export function layOutReceipt(rows: ReceiptRow[]) {
  const words: Words[] = []
  /** The `y` of each dashed line. */
  const rules: number[] = []
  let top = LOGO.height + 2 * MARGIN

  function write(text: string, x: number, y: number, style: Partial<Words> = {}) {
    words.push({ text, x, y: top + y, align: 'left', size: 14, color: themeColors.neutral.text, ...style })
  }

  function writePair(label: string, value: string) {
    write(label, MARGIN, LINE)
    const lines = wrap(value, RIGHT - MARGIN - widthOf(label, 14) - GAP, 14)
    lines.forEach((line, place) => write(line, RIGHT, LINE * (place + 1), { align: 'right' }))
    return 10 + LINE * lines.length
  }

  function writeGoods({ name, code, returned, price, count, amount, discount }: ReceiptGoods) {
    const names = wrap(name, COLUMNS.price - MARGIN - widthOf(price, 14) - GAP, 14, 2)
    names.forEach((line, place) => write(line, MARGIN, LINE * (place + 1)))
    write(price, COLUMNS.price, LINE, { align: 'right' })
    write(count, COLUMNS.count, LINE, { align: 'right' })
    write(amount, COLUMNS.amount, LINE, { align: 'right' })
    write(discount, COLUMNS.amount, 2 * LINE, { align: 'right', size: 12, color: textSecondary })
    const below = LINE * (names.length + 1)
    write(code, MARGIN, below, { size: 12, color: textSecondary })
    write(returned, MARGIN + (code ? widthOf(code, 12) + GAP : 0), below, { size: 12, color: themeColors.red.red10 })
    return below + 14
  }

  function writeHeads() {
    write('商品名称', MARGIN, 16, { size: 12 })
    write('单价', COLUMNS.price, 16, { align: 'right', size: 12 })
    write('数量', COLUMNS.count, 16, { align: 'right', size: 12 })
    write('金额', COLUMNS.amount, 16, { align: 'right', size: 12 })
    return 26
  }

  /** Returns the height of the row. */
  function writeRow(row: ReceiptRow) {
    switch (row.kind) {
      case 'pair':
        return writePair(row.label, row.value)
      case 'title':
        write(`——— ${row.text} ———`, WIDTH / 2, 24, { align: 'center', size: 13, color: textTertiary })
        return 36
      case 'note':
        write(row.text, MARGIN, LINE, { size: 11, color: textTertiary })
        return 30
      case 'heads':
        return writeHeads()
      case 'rule':
        rules.push(top + 6)
        return 14
      case 'goods':
        return writeGoods(row)
    }
  }

  for (const row of rows.filter(isOnPicture))
    top += writeRow(row)
  return { words: words.filter(({ text }) => text), rules, height: top + 2 * MARGIN }
}
