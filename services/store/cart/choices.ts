import type { Card } from '../../data/cards'
import type { Coupon } from '../../data/coupons'
import type { Member } from '../../data/members'
import type { Viewer } from '../viewer'
import { BAGS } from '../../data/bags'
import { isValid } from '../../data/coupon-account'
import { sum, toCents } from '../../data/money'
import { SERVED_CITIES } from '../../data/places'

/** What the customer has chosen for the order. By default, the till takes the best coupons, no cards and no bag. */
export interface Choices {
  /** The ids of the coupons for the goods, and of those for the delivery fee. */
  coupons?: string[]
  feeCoupons?: string[]
  /** Numbers of the cards that pay. */
  cards?: string[]
  bag?: Member['bag']
}

interface CouponChoice { coupon_id: string | number, is_checked_has?: number | string }
interface CardChoice { card_no: string, is_checked?: number | string }

/** The choices as the app sends them. */
export interface ChoiceFields {
  coupon_list?: CouponChoice[]
  deliver_coupon_list?: CouponChoice[]
  card_voucher_list?: CardChoice[]
  other_card_list?: CardChoice[]
}

const chosenIds = (list: CouponChoice[]) => list.filter(({ is_checked_has }) => Number(is_checked_has)).map(({ coupon_id }) => String(coupon_id))

export function readChoices({ coupon_list = [], deliver_coupon_list = [], card_voucher_list = [], other_card_list = [] }: ChoiceFields, bag?: Member['bag']): Choices {
  return {
    coupons: chosenIds(coupon_list),
    feeCoupons: chosenIds(deliver_coupon_list),
    cards: [...card_voucher_list, ...other_card_list].filter(({ is_checked }) => Number(is_checked)).map(({ card_no }) => card_no),
    bag,
  }
}

/**
 * Reads the choices while the customer can still change them. An empty list only means that the app had no coupons to
 * show, so the till still looks for the best ones. If the customer wants no coupon, all in the list are unchecked.
 */
export function readOpenChoices(fields: ChoiceFields, bag?: Member['bag']): Choices {
  const { coupons, feeCoupons, ...choices } = readChoices(fields, bag)
  return {
    ...choices,
    coupons: fields.coupon_list?.length ? coupons : undefined,
    feeCoupons: fields.deliver_coupon_list?.length ? feeCoupons : undefined,
  }
}

/** The member's valid coupons of one type that this store takes; only the `chosen` ones, if there is such a list. */
export function couponsFor({ member, chain, storeId }: Viewer, type: Coupon['coupon_type'], chosen?: string[]) {
  const now = chain.clock.now()
  const store = chain.stores.byId(storeId)
  const isTakenHere = ({ city, isPreSale }: Coupon) => !isPreSale && (!city || city === (store && SERVED_CITIES[store.cityId].name))
  return (member?.coupons ?? []).filter(coupon =>
    coupon.coupon_type === type && isValid(coupon, now) && isTakenHere(coupon) && (!chosen || chosen.includes(coupon.coupon_id)))
}

export const valueOf = (coupons: Coupon[]) => sum(coupons, ({ amount }) => toCents(amount))

/** The coupons that save the most: a single one, or all stackable ones together. */
export function bestCoupons(coupons: Coupon[], amount: number): Coupon[] {
  const usable = coupons.filter(({ use_amount }) => amount > 0 && amount >= toCents(use_amount))
  const ways = [usable.filter(({ isStackable }) => isStackable), ...usable.map(one => [one])]
  return ways.reduce((best, way) => valueOf(way) > valueOf(best) ? way : best, [])
}

/** The bag for the order. It costs points instead of money if the member wants that and has enough. */
export function bagFor({ member }: Viewer, { id, isForPoints }: NonNullable<Member['bag']> = { id: BAGS[0].id, isForPoints: false }) {
  const bag = BAGS.find(one => one.id === id) ?? BAGS[0]
  const paysWithPoints = isForPoints && bag.points > 0 && (member?.score ?? 0) >= bag.points
  return { id: bag.id, cents: paysWithPoints ? 0 : bag.cents, points: paysWithPoints ? bag.points : 0 }
}

/** What the chosen cards pay of an amount. A card for one order gives its whole balance or nothing. */
export function payByCards(cards: Card[], amount: number) {
  let left = amount
  return [...cards].sort((one, other) => Number(other.isForOneOrder) - Number(one.isForOneOrder)).flatMap((card) => {
    const balance = toCents(card.balance)
    const cents = card.isForOneOrder && balance > left ? 0 : Math.min(balance, left)
    left -= cents
    return cents ? [{ card, cents }] : []
  })
}
