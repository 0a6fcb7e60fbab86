import { Business } from './goods'

/** `type` of a cart line: how it came into the cart. */
export enum LineType {
  Regular = 1,
  /** Sold at a lower price to a customer who buys certain other goods, or enough of them. */
  Exchange = 2,
  Gift = 3,
  TasteFresh = 4,
  /** Sold at a lower price to customers who have collected enough stamps. */
  Stamps = 5,
  Points = 6,
  /** Sold at a lower price in return for the customer's opinion. */
  Test = 7,
  /** A regular line that goes by parcel. Only answers to the app contain this type, never the cart itself. */
  Parcel = 8,
}

/** Pieces of the same goods that are all prepared and delivered in the same way. */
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
  /** The price of one piece when the customer first and last saw it in the cart, in cents. */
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

/** Whether goods lists count and change this line. They leave out lines from special activities, such as a test. */
export const isFromShelf = ({ type }: CartLine) => !APART.includes(type)

export const countPieces = (lines: CartLine[]) => lines.reduce((total, { num }) => total + num, 0)
