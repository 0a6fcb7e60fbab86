import type { Card } from './cards'
import type { GiftCardGoods } from './gift-cards'
import type { Member } from './members'
import { randomUUID } from 'node:crypto'
import { GiftStatus } from '../../src/constants/order'
import { cardObstacle, moveMoney, newCard } from './cards'
import { isoDay } from './days'
import { BONUS_CARD, giftCardById } from './gift-cards'
import { toCents } from './money'
import { secondsOf } from './orders'

/** A sold gift card. Its money is on `card`, which is also among the owner's cards. */
export interface PackCard {
  card_id: string
  goods: GiftCardGoods
  card: Card
  owner: Member
  isReceived: boolean
}

/** A gift card that a member has offered to a friend. Times are Unix seconds. */
export interface CardGift {
  token: string
  pack: PackCard
  giver: Member
  taker?: Member
  blessings: string
  at: number
  until: number
  isWithdrawn?: boolean
}

const HOURS_TO_CLAIM = 24
const YEARS_VALID = 3

/** Keeps the gift cards that were sold, their owners, and the gifts between friends. */
export function createCardPack([, second, third]: Member[], start: Date) {
  const cards: PackCard[] = []
  const gifts: CardGift[] = []
  let lastId = 880_000

  function issue(owner: Member, goods: GiftCardGoods, now: Date) {
    const expire = isoDay(new Date(now.getTime() + YEARS_VALID * 365 * 86_400_000))
    const card = newCard({ card_no: `6602${String(++lastId).padStart(9, '0')}`, name: goods.name, balance: goods.face, expire, isForOneOrder: !goods.isForManyOrders, isGift: goods.goods_id === BONUS_CARD })
    owner.cards.push(card)
    const pack: PackCard = { card_id: String(lastId), goods, card, owner, isReceived: false }
    cards.push(pack)
    return pack
  }

  const openGiftOf = (pack: PackCard, now: Date) => gifts.find(gift => gift.pack === pack && giftStatus(gift, now) === GiftStatus.UNCLAIMED)

  /** Offers a card to a friend. If it is already on offer, returns that gift instead of a second one. */
  function offer(pack: PackCard, blessings: string, now: Date) {
    const open = openGiftOf(pack, now)
    if (open)
      return open
    const at = secondsOf(now)
    const gift: CardGift = { token: randomUUID(), pack, giver: pack.owner, blessings, at, until: at + HOURS_TO_CLAIM * 3600 }
    pack.card.offeredUntil = gift.until
    gifts.push(gift)
    return gift
  }

  function withdraw(gift: CardGift) {
    gift.isWithdrawn = true
    gift.pack.card.offeredUntil = undefined
  }

  function claim(gift: CardGift, taker: Member) {
    const { pack, giver } = gift
    gift.taker = taker
    giver.cards = giver.cards.filter(card => card !== pack.card)
    taker.cards.push(pack.card)
    pack.card.offeredUntil = undefined
    Object.assign(pack, { owner: taker, isReceived: true })
  }

  /** One card and one gift in each state. */
  function seed() {
    const give = (owner: Member, id: string, more: Partial<Card> = {}) => {
      const pack = issue(owner, giftCardById(id)!, start)
      Object.assign(pack.card, more)
      return pack
    }
    give(third, '8801')
    give(third, '8811')
    give(third, BONUS_CARD)
    give(third, '8822', { expire: '2025-10-31' })
    give(third, '8824', { isHandedBack: true })
    moveMoney(give(third, '8802').card, -toCents(36.5), '4001', secondsOf(start))
    offer(give(third, '8825'), '老师辛苦了，祝您节日快乐！', start)
    claim(offer(give(third, '8826'), '新婚快乐 🎉', start), second)
    const yesterday = new Date(start.getTime() - 30 * 3_600_000)
    offer(give(third, '8827'), '', yesterday)
    withdraw(offer(give(third, '8812'), '天天开心', yesterday))
    claim(offer(give(second, '8801'), '周末来家里吃饭', start), third)
  }
  seed()

  return { cards, gifts, issue, offer, openGiftOf, withdraw, claim }
}

export function giftStatus({ taker, isWithdrawn, until }: CardGift, now: Date) {
  if (taker)
    return GiftStatus.CLAIMED
  if (isWithdrawn)
    return GiftStatus.WITHDRAWN
  return until <= secondsOf(now) ? GiftStatus.RETURNED : GiftStatus.UNCLAIMED
}

export const isUsed = ({ card, goods }: PackCard) => card.balance < goods.face

/** Whether the owner can give a card away: only if they bought it, have not used it and can still pay with it. */
export const canBeGiven = (pack: PackCard, now: Date) => !pack.isReceived && !pack.card.isGift && !isUsed(pack) && !cardObstacle(pack.card, now)
