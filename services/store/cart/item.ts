import type { CartLine } from '../../data/carts'
import type { Goods } from '../../data/goods'
import type { Offer } from '../../data/offers'
import type { Promotion } from '../../data/promotions'
import type { Viewer } from '../viewer'
import { LineType } from '../../data/carts'
import { Business } from '../../data/goods'
import { toCents } from '../../data/money'
import { findOffer } from '../../data/promotions'
import { Mode } from '../../data/stores'
import { bookDays, propertiesOf } from '../goods-record'

/** A cart line with what it costs now; amounts in cents. */
export interface Item {
  line: CartLine
  goods: Goods
  /** How many of the wanted pieces are in stock. */
  pieces: number
  retail: number
  /** The price of one piece, and the discount on all pieces together. */
  price: number
  off: number
  /** How many pieces have the discount. */
  cheaperPieces: number
  /** The cost of preparing one piece. */
  surcharge: number
  /** The offer behind a line that was exchanged, bought with stamps or points, or added for a taste test. */
  offer?: Offer
  /** The promotion under which the cart shows the line. */
  promotion?: Promotion
  /** Whether the chosen preparations no longer fit those that are offered. */
  isOutdated: boolean
  /** Why the line can't be bought, as the cart shows it. If empty, the goods is sold out. */
  obstacle?: string
}

export const isOffered = ({ isOutdated, obstacle }: Item) => !isOutdated && obstacle === undefined

export const isBought = (item: Item) => item.line.isSelected && isOffered(item)

/** What is paid for a line's goods, without their preparation. */
export const amountOf = ({ price, pieces, off }: Item) => price * pieces - off

/** `left`: how many pieces are in stock after the cart's lines before this one. */
export function toItem(line: CartLine, goods: Goods, left: number, viewer: Viewer): Item {
  const retail = toCents(goods.retail)
  const pieces = Math.min(line.num, Math.max(left, 0))
  const choices = propertiesOf(goods).map(({ valueList }, at) => valueList.find(({ property_value_id }) => property_value_id === line.properties[at]))
  const cheaperPieces = goods.isSecondHalf && line.type === LineType.Regular && pieces > 1 ? 1 : 0
  return {
    line,
    goods,
    pieces,
    retail,
    price: priceOf(line, goods),
    off: cheaperPieces * Math.floor(retail / 2),
    cheaperPieces,
    surcharge: choices.reduce((total, choice) => total + toCents(Number(choice?.retail_price ?? 0)), 0),
    offer: findOffer(line.type, goods, line.billId)?.offer,
    isOutdated: line.properties.length !== choices.length || choices.includes(undefined),
    obstacle: pieces ? obstacleOf(line, goods, viewer) : '',
  }
}

/** What a piece costs in a regular line, for every customer, in yuan. */
const usualPrice = ({ retail, promotion, flash }: Goods) => flash?.left ? flash.price : promotion ?? retail

function priceOf({ type, billId }: CartLine, goods: Goods) {
  if (type === LineType.Gift)
    return 0
  if (type === LineType.TasteFresh && goods.tasteFresh)
    return toCents(goods.tasteFresh.price)
  return toCents(findOffer(type, goods, billId)?.offer.price ?? usualPrice(goods))
}

function obstacleOf({ type, billId, business }: CartLine, goods: Goods, { chain, storeId, mode }: Viewer) {
  if (goods.flash?.left === 0 && !goods.batch)
    return '活动商品\n已抢光'
  if (mode === Mode.Nationwide && business !== Business.Nationwide)
    return '不支持\n全国送'
  if (goods.booking?.kind === 2 && !chain.stores.byId(storeId)?.modes.includes(Mode.Self))
    return '仅自提'
  const needsOffer = ![LineType.Regular, LineType.Gift, LineType.TasteFresh].includes(type)
  if (needsOffer && !findOffer(type, goods, billId))
    return '活动已结束'
}

/** The booked time of a line; undefined if there is none, or if it is no longer offered. */
export function slotOf({ line: { slot }, goods: { booking } }: Item, now: Date) {
  const day = booking && bookDays(booking, now).find(({ date }) => date === slot?.date)
  return slot && day && (day.period.includes(slot.period) || !day.period.length) ? slot : undefined
}
