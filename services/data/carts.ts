import { Business } from './goods'

/** `type` of a cart line: how it came into the cart. */
export enum LineType {
  Regular = 1,
  /** Bought for less beside other goods. */
  Exchange = 2,
  Gift = 3,
  TasteFresh = 4,
  /** For who collected enough stamps. */
  Stamps = 5,
  Points = 6,
  /** For less, in return for the customer's opinion. */
  Test = 7,
  /** Only in answers: a regular line that goes by parcel. */
  Parcel = 8,
}

/** Pieces of one goods, all prepared and sent the same way. */
export interface CartLine {
  cart_id: string
  store_id: string
  goods_id: string
  num: number
  type: LineType
  business: Business
  /** The promotion that a line of a special type belongs to. */
  billId: string
  /** Ids of the chosen preparations. */
  properties: number[]
  /** The day and period for which a pre-sale goods is booked. */
  slot?: { date: string, period: string }
  isSelected: boolean
  /** Cents for a piece when the goods came into the cart, and when the customer last saw the cart. */
  firstPrice?: number
  seenPrice?: number
}

let lastId = 50_000

export function newLine(line: Pick<CartLine, 'store_id' | 'goods_id' | 'num'> & Partial<CartLine>): CartLine {
  return { cart_id: String(++lastId), type: LineType.Regular, business: Business.Instant, billId: '', properties: [], isSelected: true, ...line }
}

/** A member's lines of one goods in one store. */
export function linesOf(cart: CartLine[], storeId: string, goodsId: string) {
  return cart.filter(line => line.store_id === storeId && line.goods_id === goodsId)
}

const APART = [LineType.Exchange, LineType.Stamps, LineType.Points, LineType.Test]

/** Lists count and change only what was taken from the shelves, not what an activity of its own brought. */
export const isFromShelf = ({ type }: CartLine) => !APART.includes(type)

export const countPieces = (lines: CartLine[]) => lines.reduce((total, { num }) => total + num, 0)
