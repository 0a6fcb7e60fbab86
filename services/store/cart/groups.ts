import type { Promotion } from '../../data/promotions'
import type { Item } from './item'
import { LineType } from '../../data/carts'
import { Business } from '../../data/goods'
import { sum, toCents } from '../../data/money'
import { Activity, findOffer, PROMOTIONS } from '../../data/promotions'
import { TASTE_FRESH_BILL } from '../goods-offers'
import { amountOf, isBought } from './item'

/** The items of the cart that belong to one promotion, with its discount and the goods exchanged under it. */
export interface Group {
  promotion: Promotion
  items: Item[]
  /** Whether enough goods are chosen for the promotion. */
  isMet: boolean
  /** What the promotion takes off, in cents. */
  off: number
  exchanged: Item[]
}

const PLAIN: Promotion = { id: '0', activity: Activity.Offer, name: '', desc: '' }
const FLASH: Promotion = { id: '5005', activity: Activity.FlashSale, name: '限时抢', desc: '', endsToday: true }
const FIRST_ORDER: Promotion = { id: '5014', activity: Activity.FirstOrder, name: '首单价', desc: '首次下单专享' }
const TASTE_FRESH: Promotion = { id: TASTE_FRESH_BILL, activity: Activity.TasteFresh, name: '尝鲜价', desc: '另购满19元可享', link: '再逛逛', fromYuan: 19 }
const EXPOSURES: Record<number, Promotion> = {
  1: { id: '5015', activity: Activity.Exposure, name: '今日特价', desc: '', endsToday: true, rulePosition: 1 },
  2: { id: '5016', activity: Activity.Exposure, name: '超值购', desc: '门店推荐，天天低价', rulePosition: 2 },
}

/** Whether an item can count towards promotions: only regular goods do, unless they are booked or sent by parcel. */
const isOrdinary = ({ line }: Item) => line.type === LineType.Regular && line.business === Business.Instant

export function groupItems(items: Item[]): Group[] {
  const groups = new Map<Promotion, Group>()
  const add = (promotion: Promotion) => {
    const group: Group = { promotion, items: [], isMet: isReached(promotion, items), off: 0, exchanged: [] }
    groups.set(promotion, group)
    return group
  }
  for (const item of items.filter(({ line }) => line.type !== LineType.Exchange)) {
    const promotion = promotionOf(item)
    const group = groups.get(promotion) ?? add(promotion)
    group.items.push(item)
  }
  if (groups.size)
    PROMOTIONS.filter(({ activity }) => activity === Activity.StorewideReward).forEach(add)

  for (const group of groups.values()) {
    const { promotion } = group
    if (promotion.off && group.isMet)
      group.off = toCents(promotion.off) * countSets(promotion, items)
    group.exchanged = items.filter(({ line }) => line.type === LineType.Exchange && line.billId === promotion.id)
    for (const item of [...group.items, ...group.exchanged])
      item.promotion = promotion
    if (promotion === TASTE_FRESH && !group.isMet)
      group.items.forEach(item => item.price = item.retail)
  }
  // Goods without a promotion come first. A gift for the whole order appears only once it is earned.
  return [...groups.values()]
    .filter(({ items, isMet }) => items.length || isMet)
    .sort((one, other) => Number(other.promotion === PLAIN) - Number(one.promotion === PLAIN))
}

function promotionOf({ line, goods }: Item): Promotion {
  const { labels, flash, name } = goods
  if (line.type === LineType.TasteFresh)
    return TASTE_FRESH
  if (line.type !== LineType.Regular)
    return sharedGroup(findOffer(line.type, goods, line.billId)?.promotion)
  if (labels?.temp_type === Activity.Exposure)
    return EXPOSURES[Number(labels.rule_position)]
  if (flash?.left)
    return FLASH
  if (labels?.first_sale)
    return FIRST_ORDER
  return PROMOTIONS.find(({ goods }) => goods?.includes(name)) ?? PLAIN
}

/** All goods bought with points share one group, although each has a promotion of its own. */
function sharedGroup(promotion = PLAIN) {
  return PROMOTIONS.find(({ activity }) => activity === Activity.Points && activity === promotion.activity) ?? promotion
}

/** The chosen goods that count for a promotion. */
export function takingPart({ goods }: Promotion, items: Item[]) {
  return items.filter(item => isOrdinary(item) && isBought(item) && (!goods || goods.includes(item.goods.name)))
}

/** What the chosen goods that count for a promotion cost, in cents. */
export const amountTowards = (promotion: Promotion, items: Item[]) => sum(takingPart(promotion, items), amountOf)

export function isReached(promotion: Promotion, items: Item[]) {
  const { fromYuan, fromPieces, goods } = promotion
  const chosen = takingPart(promotion, items)
  if (fromYuan)
    return amountTowards(promotion, items) >= toCents(fromYuan)
  if (fromPieces)
    return sum(chosen, ({ pieces }) => pieces) >= fromPieces
  return !goods || countSets(promotion, items) > 0
}

function countSets(promotion: Promotion, items: Item[]) {
  const chosen = takingPart(promotion, items)
  return Math.min(...(promotion.goods ?? []).map(name => sum(chosen.filter(({ goods }) => goods.name === name), ({ pieces }) => pieces)))
}
