import type { CallContext, Calls } from '../core'
import { detailRecord, otherCardRecord, pageOfMoves, requireCard } from '../data/card-records'
import { sum, toYuan } from '../data/money'

/** Cards of other shops, one card in detail, and the sums of the balance. */
export const cardCalls: Calls = {
  'api/card/othercard': (_: object, { chain, requireMember }) =>
    requireMember().cards.filter(({ isStoredValue }) => !isStoredValue).map(card => otherCardRecord(card, chain.clock.now())),
  'api/card/detail': ({ card_id }: { card_id: string }, { chain, requireMember }) =>
    detailRecord(requireCard(requireMember().cards, card_id), chain.clock.now()),
  'api/card/othercardflow': ({ card_id, page, count }: { card_id: string, page: number, count: number }, { chain, requireMember }) =>
    pageOfMoves(requireCard(requireMember().cards, card_id).moves, { page, size: count }, chain),
  'api/user/getbanlance': sumUpBalance,
}

function sumUpBalance(_: object, { requireMember }: CallContext) {
  const { balances } = requireMember()
  const spent = balances.flatMap(({ moves }) => moves).filter(({ cents }) => cents < 0)
  return {
    estimate_amount: toYuan(sum(balances, ({ expected }) => Math.round(expected * 100))),
    use_money: toYuan(-sum(spent, ({ cents }) => cents)),
  }
}
