import type { BalanceCard, CardFlowPage, OtherCard, StoredValueCard } from '../../src/api/card-records'
import type { Card, CardMove } from './cards'
import type { Chain } from './chain'
import type { Member } from './members'
import { pageOf } from '../records'
import { Refusal } from '../refusals'
import { cardObstacle, isOffered } from './cards'
import { endOfDay } from './days'
import { toYuan } from './money'

const HANDED_BACK = -11
/** The `type` of a card that customers can't delete in the app. */
const KEPT_TYPE = '2'

const faceOf = ({ bind_id, card_no, name }: Card) => ({ bind_id, card_no, card_name: name, card_back_image: '' })

function storedValueRecord(card: Card, now: Date): StoredValueCard {
  const { type, isGift, isForOneOrder, isHandedBack, balance, desc, expire } = card
  return {
    ...faceOf(card),
    type: isOffered(card, now) ? KEPT_TYPE : type,
    error: cardObstacle(card, now),
    state: isHandedBack ? HANDED_BACK : 1,
    balance: balance.toFixed(2),
    once: isForOneOrder ? 1 : 0,
    promotion_type: isGift ? 3 : 1,
    desc,
    expire,
  }
}

/** Returns the records of a member's stored-value cards, for all pages that list them. */
export function storedValueRecords({ cards }: Member, now: Date) {
  return cards.filter(({ isStoredValue }) => isStoredValue).map(card => storedValueRecord(card, now))
}

/** Unix seconds of the last moment of a day, "yyyy-MM-dd". */
const lastOf = (day: string) => endOfDay(new Date(`${day}T12:00:00+08:00`)) - 1

export function otherCardRecord(card: Card, now: Date): OtherCard {
  const { balance, expire, channels, desc } = card
  const end = expire ? lastOf(expire) : 0
  return {
    ...faceOf(card),
    start_time: end && end - 2 * 365 * 86_400,
    end_time: end,
    balance_left: balance.toFixed(2),
    error: cardObstacle(card, now),
    channel_list: channels,
    desc,
  }
}

/** Returns what the page of one card shows. If the card can't be used, `qrcode` is empty: the till must not scan it. */
export function detailRecord(card: Card, now: Date) {
  const { isForOneOrder, desc, expire, notes, card_no, balance, remark } = card
  return {
    details_image: '',
    once: isForOneOrder ? 1 : 0,
    desc,
    expire,
    card_describe: notes,
    qrcode: cardObstacle(card, now) ? '' : card_no,
    card_no,
    balance: balance.toFixed(2),
    remark,
  }
}

export function balanceRecord(card: Card, now: Date): BalanceCard {
  const { remark: _, ...detail } = detailRecord(card, now)
  return { ...detail, bind_id: card.bind_id, title: card.name, card_back_image: '' }
}

export function requireCard(cards: Card[], id: unknown) {
  const card = cards.find(({ bind_id }) => bind_id === String(id))
  if (!card)
    throw new Refusal('卡券不存在')
  return card
}

/** The newest first. */
export function pageOfMoves(moves: CardMove[], { page, size }: { page: number, size: number }, { stores }: Pick<Chain, 'stores'>): CardFlowPage {
  const rows = [...moves].reverse().sort((one, other) => other.at - one.at)
  const list = pageOf(rows, { page: Number(page), count: Number(size) }).map(({ where, cents, left, at }) => ({
    store_name: stores.byId(where)?.name ?? where,
    tran_time: at,
    real_amount: toYuan(cents),
    balance: toYuan(left),
  }))
  return { list, total: rows.length }
}
