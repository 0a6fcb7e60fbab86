/*
 * Turns a checkout into orders and then books what they use. makeOrders splits the bought goods
 * into parts that travel separately, spreads coupon and card money over them to the cent, and
 * returns orders without touching the member or the stock. takeForOrders makes those changes
 * afterwards, from the same till and the orders just made. The split comes first because each
 * discount is divided over the lines of all parts together.
 */
import type { CallContext } from '../../core'
import type { Member } from '../../data/members'
import type { Order, OrderFee, OrderLine, Way } from '../../data/orders'
import type { Item } from '../cart/item'
import type { Till } from '../cart/till'
import type { Viewer } from '../viewer'
import { OrderKind } from '../../../src/constants/order'
import { movePoints } from '../../data/accounts'
import { moveMoney } from '../../data/cards'
import { LineType } from '../../data/carts'
import { dayName, startOf } from '../../data/days'
import { Business } from '../../data/goods'
import { shareOut, sum, toCents } from '../../data/money'
import { newOrder, newOrderId, NO_FEE, secondsOf } from '../../data/orders'
import { Mode } from '../../data/stores'
import { chosenGifts } from '../cart/gifts'
import { amountOf } from '../cart/item'
import { packagesOf } from '../cart/packages'

/** Goods that reach the customer together, with their delivery fee. They become one order. */
interface Part {
  kind: OrderKind
  way: Way
  lines: OrderLine[]
  /**
   * In cents, and charged once for the part, however many lines it has.
   */
  fee: OrderFee
  bag: Order['bag']
  /**
   * Set only for pre-sale goods, and also used below to tell booked parts from the others.
   */
  booked?: Order['booked']
}

/** What is the same for every order of one checkout. */
type Common = Pick<Order, 'storeId' | 'mode' | 'created' | 'advance_time' | 'packedFrom' | 'address' | 'contact' | 'scoreMobile' | 'memo' | 'parentId'>

const NO_BAG = { cents: 0, points: 0 }

/**
 * The price of a line after promotion and points, before surcharge, coupon and cards: 1000 - 200 -
 * 100 gives 700 cents.
 */
const goodsAmount = ({ full, promotionOff, pointsOff }: OrderLine) => full - promotionOff - pointsOff

/** Makes one order for each part that comes separately. Together, they cost exactly what the till says. */
export function makeOrders(till: Till, viewer: Viewer, common: Common): Order[] {
  const parts = partsOf(till, viewer)
  const lines = parts.flatMap(part => part.lines)
  // Must run before shareCards, which subtracts couponOff to find what is left to pay. The shares
  // come back in the order of the lines, and the lines are the same objects that the parts hold.
  shareOut(till.couponOff, lines.map(goodsAmount)).forEach((cents, at) => lines[at].couponOff = cents)
  const cards = shareCards(till, parts)

  // The first order takes this id as its own, so the checkout can be shown and found through that
  // order.
  const checkoutId = newOrderId()
  return parts.map((part, at) => {
    const { feeCardOff, byCard } = cards[at]
    const packedFrom = part.booked ? startOfSlot(part, viewer) : common.packedFrom
    const first = at === 0
    // packedFrom and parentId come after the spreads, or the common values would replace them. The
    // amount is what remains after cards: goods 700, surcharge 50, coupon 100, card 200, fee 300,
    // bag 20 and 100 of card money on fee and bag leave 670 cents. Tastes count different goods,
    // not pieces.
    return newOrder({
      ...common,
      ...part,
      packedFrom,
      parentId: part.way === 'rider' && !part.booked ? common.parentId : undefined,
      order_id: first ? checkoutId : newOrderId(),
      checkoutId,
      feeCardOff,
      taken: {
        // The coupons are for the whole checkout, so the first order keeps them all.
        coupons: first ? [...till.coupons, ...till.hourFee?.usedCoupon ? [till.hourFee.usedCoupon] : []] : [],
        cards: byCard,
        points: sum(part.lines, ({ points }) => points) + part.bag.points,
        tastes: new Set(part.lines.filter(({ type }) => type === LineType.TasteFresh).map(({ goods_id }) => goods_id)).size,
      },
      amount: sum(part.lines, line => goodsAmount(line) + line.surcharge - line.couponOff - line.cardOff) + part.fee.cost + part.bag.cents - feeCardOff,
    })
  })
}

/** When the store starts to pack booked goods: at the beginning of their booked period, in Unix seconds. */
function startOfSlot({ lines: [{ slot }] }: Part, { chain }: Viewer) {
  // Reads the slot of the first line only, so the lines of a booked part must share one slot.
  const now = chain.clock.now()
  // The slot holds a day's name, not a date, so the next 31 days including today are searched for
  // it. If none matches, today is used.
  const day = Array.from({ length: 31 }, (_, at) => at).find(at => dayName(now, at) === slot?.date)
  return startOf(now, day ?? 0, slot?.period ?? '')
}

function partsOf(till: Till, viewer: Viewer): Part[] {
  // Instant goods are added first, so when there are any, theirs is the order that gets the
  // checkout id and keeps the coupons.
  const { bought, hourFee, parcelFee, bag } = till
  const instant = bought.filter(({ line }) => line.business === Business.Instant)
  const parcels = bought.filter(({ line }) => line.business === Business.Nationwide)
  const parts: Part[] = []
  if (instant.length) {
    // The bag, the hourly delivery fee and the gifts belong to this part alone; the others get
    // NO_BAG.
    parts.push({
      kind: viewer.mode === Mode.HalfDay ? OrderKind.HALF_DAY_DELIVERY : OrderKind.INSTANT_DELIVERY,
      way: viewer.mode === Mode.Self ? 'pickup' : 'rider',
      lines: [...instantLines(instant, till), ...giftsFor(till, viewer)],
      fee: hourFee ?? NO_FEE,
      bag,
    })
  }
  for (const { items, kind, name, time, isCollected } of packagesOf(bought.filter(({ line }) => line.business === Business.PreSale), viewer)) {
    // Collection takes precedence over the kind of booking: a collected package is a pickup even
    // if its kind is 3.
    parts.push({
      kind: OrderKind.PRE_SALE_GOODS,
      way: isCollected ? 'pickup' : kind === 3 ? 'parcel' : 'rider',
      lines: items.map(item => lineOf(item)),
      fee: NO_FEE,
      bag: NO_BAG,
      booked: { kind, name, time },
    })
  }
  if (parcels.length)
    parts.push({ kind: OrderKind.NATIONWIDE_DELIVERY, way: 'parcel', lines: parcels.map(item => lineOf(item)), fee: parcelFee, bag: NO_BAG })
  return parts
}

/** The order lines of instant goods. What a promotion takes off several goods together is divided by their prices. */
function instantLines(items: Item[], { hour }: Till) {
  // Keyed by the item object itself, so the lookup below works only with the same objects that the
  // till holds.
  const together = new Map<Item, number>()
  for (const group of hour.filter(({ off }) => off)) {
    // A group may hold items that aren't in this part, so the saving is divided among those that
    // are. 300 cents off items of 1000 and 2000 gives 100 and 200.
    const own = group.items.filter(item => items.includes(item))
    shareOut(group.off, own.map(amountOf)).forEach((cents, at) => together.set(own[at], cents))
  }
  return items.map(item => lineOf(item, together.get(item)))
}

/**
 * Splits the gap between full price and price paid into points and promotion. For 2 pieces at
 * retail 1000 with an amountOf of 1600, no points and 100 off together, full is 2000 and
 * promotionOff 500, which leaves 1500. With a points offer, the difference between retail and
 * price counts as pointsOff instead. Coupon and card shares start at 0 and are filled in by
 * makeOrders.
 */
function lineOf(item: Item, together = 0): OrderLine {
  const { line, goods, pieces, retail, price, surcharge, offer } = item
  const { cart_id, goods_id, type, business, billId, properties, slot } = line
  const full = retail * pieces
  const pointsOff = offer?.points ? (retail - price) * pieces : 0
  return {
    cart_id,
    goods_id,
    type,
    business,
    billId,
    properties,
    slot,
    num: pieces,
    full,
    surcharge: surcharge * pieces,
    promotionOff: full - pointsOff - amountOf(item) + together,
    pointsOff,
    couponOff: 0,
    cardOff: 0,
    points: (offer?.points ?? 0) * pieces,
    isFlash: type === LineType.Regular && Boolean(goods.flash?.left),
  }
}

function giftsFor({ hour }: Till, viewer: Viewer): OrderLine[] {
  // Gifts count only if their promotion's condition is met, and a gift chosen with zero pieces
  // makes no line.
  return hour.filter(({ isMet, promotion }) => isMet && promotion.gifts).flatMap(({ promotion }) =>
    chosenGifts(promotion, viewer).filter(({ pieces }) => pieces).map(({ goods, pieces }) => {
      const full = toCents(goods.retail) * pieces
      // The whole price is booked as promotion, so the line shows the gift's value but adds
      // nothing to the amount. The blank cart_id marks that no cart line stands behind it.
      return {
        cart_id: '',
        goods_id: goods.goods_id,
        type: LineType.Gift,
        business: Business.Instant,
        billId: promotion.id,
        properties: [],
        num: pieces,
        full,
        surcharge: 0,
        promotionOff: full,
        pointsOff: 0,
        couponOff: 0,
        cardOff: 0,
        points: 0,
      }
    }))
}

/** Spreads each card's payment over all goods, fees and bags, so that a refund can return each card its share. */
function shareCards({ cards }: Till, parts: Part[]) {
  const shares = parts.map(() => ({ feeCardOff: 0, byCard: new Map<string, number>() }))
  // One pot for each line, plus one for the fee and bag of each part; `at` leads back to the part.
  // `left` is what no card has paid yet.
  const pots = parts.flatMap(({ lines, fee, bag }, at) => [
    ...lines.map(line => ({ at, line, left: goodsAmount(line) + line.surcharge - line.couponOff })),
    { at, line: undefined, left: fee.cost + bag.cents },
  ])
  for (const { card, cents } of cards) {
    // Each card is spread by what the earlier ones left open. With pots of 600 and 400, a card
    // paying 500 takes 300 and 200, and the next card starts from 300 and 200.
    shareOut(cents, pots.map(({ left }) => left)).forEach((part, index) => {
      const pot = pots[index]
      const share = shares[pot.at]
      pot.left -= part
      if (pot.line)
        pot.line.cardOff += part
      else
        share.feeCardOff += part
      // Zero shares are skipped, so the map names just the cards that really paid for this order.
      if (part)
        share.byCard.set(card.card_no, (share.byCard.get(card.card_no) ?? 0) + part)
    })
  }
  return shares
}

/** Gives the customer the new orders, and takes what they use: stock, cart lines, card money, coupons and points. */
export function takeForOrders(orders: Order[], till: Till, member: Member, { chain }: CallContext) {
  // Gifts are order lines too, so they also lower the stock.
  for (const { goods_id, num, isFlash } of orders.flatMap(({ lines }) => lines)) {
    const goods = chain.goods.byId(goods_id)
    if (!goods)
      continue
    goods.stock -= num
    // isFlash was fixed when the line was made, so the flash quota falls only for goods sold under
    // it, and never below zero.
    if (isFlash && goods.flash)
      goods.flash.left = Math.max(goods.flash.left - num, 0)
  }
  const now = secondsOf(chain.clock.now())
  // Each card is charged once for the whole checkout, not per order, and booked under the first
  // order's store, which the orders share. The list of orders must not be empty here.
  till.cards.forEach(({ card, cents }) => moveMoney(card, -cents, orders[0].storeId, now))
  const coupons = orders.flatMap(({ taken }) => taken.coupons)
  // Coupons are compared as objects, so the orders must hold the very ones from the member's list.
  member.coupons = member.coupons.filter(coupon => !coupons.includes(coupon))
  // Only the bag's points, because goods for points were paid when they were put into the cart.
  movePoints(member, -till.bag.points, '兑换购物袋', now)
  member.tasteFreshTimes = Math.max(member.tasteFreshTimes - sum(orders, ({ taken }) => taken.tastes), 0)
  const ordered = till.bought.map(({ line }) => line)
  // Changes the cart in place, so that other holders of the same array see it too. Lines that
  // weren't bought stay in the cart.
  member.cart.splice(0, Infinity, ...member.cart.filter(line => !ordered.includes(line)))
  // The gift choices and the bag belonged to this checkout, and would otherwise carry over to the
  // next one.
  member.gifts.clear()
  member.bag = undefined
  member.orders.push(...orders)
}
