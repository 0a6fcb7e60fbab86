import { CategoryListStyle } from '@/constants/topic'

export type GoodsLayout = 'rows' | 'band' | 'two columns' | 'three columns'

/** The least number of goods that fill a band. */
const BAND_FROM = 7

export function getGoodsLayout(style: string, count: number): GoodsLayout {
  switch (style.trim()) {
    case CategoryListStyle.HORIZONTAL: return 'rows'
    case CategoryListStyle.VERTICAL_THREE_COLUMNS: return 'three columns'
    case CategoryListStyle.VERTICAL_TWO_ROWS: return count < BAND_FROM ? 'two columns' : 'band'
    default: return 'two columns'
  }
}

/** The height of a small card, in design pixels. */
export const CARD_HEIGHT = 230

/** Returns the approximate height of all goods together, in design pixels. */
export function estimateHeight(layout: GoodsLayout, count: number) {
  switch (layout) {
    case 'rows': return count * 121
    case 'band': return 2 * CARD_HEIGHT + 6
    case 'two columns': return Math.ceil(count / 2) * 278
    case 'three columns': return Math.ceil(count / 3) * (CARD_HEIGHT + 6)
  }
}
