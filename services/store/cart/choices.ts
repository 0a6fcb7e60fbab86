import type { Card } from '../../data/cards'
import type { Coupon } from '../../data/coupons'
import type { Member } from '../../data/members'
import type { Viewer } from '../viewer'
import { BAGS } from '../../data/bags'
import { isValid } from '../../data/coupon-account'
import { sum, toCents } from '../../data/money'
import { SERVED_CITIES } from '../../data/places'

/** What the customer chose for the order; the till chooses what is not named. */
export interface Choices {
  /** Ids of coupons off the goods and off the delivery. */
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

/** While the customer looks on, an empty list says that there was nothing to choose from; none chosen is a coupon without its tick. */
export function readOpenChoices(fields: ChoiceFields, bag?: Member['bag']): Choices {
  const { coupons, feeCoupons, ...choices } = readChoices(fields, bag)
  return {
    ...choices,
    coupons: fields.coupon_list?.length ? coupons : undefined,
    feeCoupons: fields.deliver_coupon_list?.length ? feeCoupons : undefined,
  }
}

/** Coupons that are still good, the chosen ones of a type or all to choose from. */
export function couponsFor({ member, chain, storeId }: Viewer, type: Coupon['coupon_type'], chosen?: string[]) {
  const now = chain.clock.now()
  const store = chain.stores.byId(storeId)
  const isTakenHere = ({ city, isPreSale }: Coupon) => !isPreSale && (!city || city === (store && SERVED_CITIES[store.cityId].name))
  return (member?.coupons ?? []).filter(coupon =>
    coupon.coupon_type === type && isValid(coupon, now) && isTakenHere(coupon) && (!chosen || chosen.includes(coupon.coupon_id)))
}

export const valueOf = (coupons: Coupon[]) => sum(coupons, ({ amount }) => toCents(amount))

/** The coupons that save most: one alone, or all that go with each other. */
export function bestCoupons(coupons: Coupon[], amount: number): Coupon[] {
  const usable = coupons.filter(({ use_amount }) => amount > 0 && amount >= toCents(use_amount))
  const ways = [usable.filter(({ isStackable }) => isStackable), ...usable.map(one => [one])]
  return ways.reduce((best, way) => valueOf(way) > valueOf(best) ? way : best, [])
}

/** The bag that goes with the order, paid with points while there are enough. */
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
