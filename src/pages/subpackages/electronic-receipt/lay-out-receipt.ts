import type { ReceiptGoods, ReceiptRow } from './receipt-rows'
import { themeColors } from '@/constants/theme'

export const WIDTH = 360
export const MARGIN = 12
export const LOGO = { width: 120, height: 40 }

/** Words on the picture: `x` is where they begin, end or have their middle, `y` the line that they stand on. */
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

/** Where the columns of the goods end; the first begins at the margin. */
const COLUMNS = { price: 196, count: 254, amount: RIGHT }

/** Of ems, about as in the fonts of phones. Asking a phone for the width of each line would take it long. */
function emsOf(letter: string) {
  if (letter > '\u2E7F')
    return 1
  return /[\s.,:;'|!()[\]il]/.test(letter) ? 0.4 : 0.65
}

export const widthOf = (words: string, size: number) => [...words].reduce((width, letter) => width + emsOf(letter) * size, 0)

/** What stays together on a line: a Chinese character, or all between two of them and blanks. */
const PIECES = /[\u{2E80}-\u{10FFFF}\s]|[^\s\u{2E80}-\u{10FFFF}]+/gu

/** Breaks words into lines; what has no place on the last of them is left out. */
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

/** Other cards than the one that paid are nobody's business on a picture that is shown around. */
const isOnPicture = (row: ReceiptRow) => row.kind !== 'pair' || row.link !== 'cards'

/** Where everything stands on the picture of a receipt, and how high that is. */
export function layOutReceipt(rows: ReceiptRow[]) {
  const words: Words[] = []
  /** Heights of the dashed lines. */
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

  /** Gives the height of the row. */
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
