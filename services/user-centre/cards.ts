/*
 * Lists, binds and removes a member's stored-value cards and shows the changes of their money.
 * Cards nobody has bound yet wait in `chain.looseCards`; both ways of binding find one there and
 * hand it to `bind`, which moves it to the member. Cards and balances are separate lists, each
 * with its own flow call. Amounts of changes are in cents and their times in Unix seconds.
 */
import type { CallContext, Calls } from '../core'
import type { Card } from '../data/cards'
import type { Member } from '../data/members'
import bwip from 'bwip-js/node'
import { BalanceFlowType } from '../../src/constants/cards'
import { SmsType } from '../../src/constants/login'
import { Refusal, WebPage } from '../core'
import { balanceRecord, pageOfMoves, requireCard, storedValueRecords } from '../data/card-records'
import { cardObstacle, isOffered, moveMoney } from '../data/cards'
import { isoDay } from '../data/days'
import { toCents, toYuan } from '../data/money'
import { secondsOf } from '../data/orders'

/** The member's stored-value cards and balance. */
export const cardCalls: Calls = {
  'api/cardVoucher/lists': (_: object, { chain, requireMember }) => storedValueRecords(requireMember(), chain.clock.now()),
  'api/card/delcard': removeCard,
  'api/card/flow': ({ bind_id, page, page_size }: FlowFields, { chain, requireMember }) =>
    pageOfMoves(requireCard(requireMember().cards, bind_id).moves, { page, size: page_size }, chain),
  'api/card/verifybind': ({ mobile, type }: { mobile: string, type: number }, { chain, requireMember }) => {
    // Asks for a member before a text message goes out.
    requireMember()
    chain.sms.send(mobile, Number(type))
  },
  'api/card/bind': bindByCode,
  'api/card/bindAnonymity': bindByPassword,
  'api/user/balanceDetail': (_: object, { chain, requireMember }) => requireMember().balances.map(card => balanceRecord(card, chain.clock.now())),
  'api/card/balanceflow': listBalanceMoves,
  'api/user/balanceinfonotify': (_: object, { requireMember }) => tellLatestMoves(requireMember()),
  // What WeChat has to know before it saves the member card.
  'api/membercard/wxcard': ({ mobile }: { mobile: string }) => ({ create_card_appid: 'wx0000000000000000', card_id: `card-${mobile}` }),
  // The barcode that a till scans: a member's mobile number, or the number of a card.
  'api/membercard/barcode/mobile/*': ({ rest }: { rest: string }) =>
    new WebPage(bwip.toSVG({ bcid: 'code128', text: rest, height: 16, backgroundcolor: 'FFFFFF' }), 'image/svg+xml'),
}

/** Describes the last three changes of the balance, the newest first. */
function tellLatestMoves({ balances }: Member) {
  // Merges the changes of all balances before cutting to three, so one busy balance can fill the
  // answer. `flatMap` makes a new array, so sorting leaves each balance's own list as it was.
  const moves = balances.flatMap(({ moves }) => moves).sort((one, other) => other.at - one.at)
  return moves.slice(0, 3).map(({ cents }) => `您的余额${cents > 0 ? '收入' : '支出'}${toYuan(Math.abs(cents))}元`)
}

interface FlowFields { bind_id: string, page: number, page_size: number }

function removeCard({ card_id }: { card_id: string }, { chain, requireMember }: CallContext) {
  const member = requireMember()
  const card = requireCard(member.cards, card_id)
  const now = chain.clock.now()
  // A card offered to a friend stays, because it comes back if the friend doesn't take it.
  if (!cardObstacle(card, now) || isOffered(card, now))
    throw new Refusal('该卡仍可使用，不能删除')
  // Compares the object itself, which works because `requireCard` took it from this same list.
  member.cards = member.cards.filter(one => one !== card)
}

function bindByPassword({ card_no, pwd }: { card_no: string, pwd: string }, context: CallContext) {
  // Loose cards come with either a password or an identity, and `in` tells them apart, so a card
  // with an identity alone can't be bound this way. A wrong number and a wrong password get the
  // same refusal.
  const found = context.chain.looseCards.find(one => 'password' in one && one.card.card_no === card_no && one.password === pwd)
  if (!found)
    throw new Refusal('卡号或密码错误')
  bind(found.card, context)
}

/** Answers without data if no such card is known. */
function bindByCode({ identity, mobile, verify }: { identity: string, mobile: string, verify: string }, context: CallContext) {
  context.requireMember()
  // Comes before the search, so a caller without the right code doesn't learn whether the card
  // exists. The search then also requires the mobile number to be the one noted for the card.
  context.chain.sms.check(mobile, SmsType.BIND_CARD, verify)
  const found = context.chain.looseCards.find(one => 'identity' in one && one.identity === identity && one.mobile === mobile)
  return found && bind(found.card, context)
}

/**
 * Takes the card out of `looseCards`, so a second attempt with the same details no longer finds
 * it.
 */
function bind(card: Card, { chain, requireMember }: CallContext) {
  const member = requireMember()
  chain.looseCards = chain.looseCards.filter(one => one.card !== card)
  const bought = toCents(card.balance)
  // The whole amount is booked through `moveMoney`, so the balance has to start from 0. A card of
  // 50 yuan is emptied, then gets its 5000 cents back and ends at 50; without this line the amount
  // would count twice.
  card.balance = 0
  moveMoney(card, bought, '绑定卡券', secondsOf(chain.clock.now()))
  member.cards.push(card)
  return { bind_id: card.bind_id }
}

function listBalanceMoves({ bind_id, page, page_size, type, month }: FlowFields & { type: BalanceFlowType, month: string }, { chain, requireMember }: CallContext) {
  const { moves } = requireCard(requireMember().balances, bind_id)
  // A change counts as income only above 0. The comparison is strict, so `type` has to arrive as
  // the same type as the enum's values.
  const isWanted = ({ cents }: { cents: number }) => type === BalanceFlowType.ALL || type === (cents > 0 ? BalanceFlowType.INCOME : BalanceFlowType.PAY)
  // `replace` with a string changes only the first hyphen, which is enough to compare the month:
  // 2026-03-15 becomes 202603-15 and matches 202603.
  const isOfMonth = ({ at }: { at: number }) => isoDay(new Date(at * 1000)).replace('-', '').startsWith(month)
  // Filters before paging, so pages are filled with matching changes only.
  return pageOfMoves(moves.filter(move => isWanted(move) && isOfMonth(move)), { page, size: page_size }, chain)
}
