import type { MemberPayInfo } from '../../src/api/member-pay'
import type { CallContext, Calls } from '../core'
import { expiringPoints } from '../data/accounts'
import { storedValueRecords } from '../data/card-records'
import { MEMBER_ADVERTS } from '../data/home'
import { sum, toCents, toYuan } from '../data/money'
import { advert } from './home-modules'

/** What the app shows around the code that members present at the till: points, balance, cards and adverts. */
export const memberPayCalls: Calls = {
  'api/user/pay': getMemberPay,
  'api/advert/getnewbanner': (_: object, { headers }) => ({ club: MEMBER_ADVERTS.map(poster => advert(poster, headers)) }),
}

function getMemberPay(_: object, { chain, requireMember }: CallContext): MemberPayInfo {
  const member = requireMember()
  const now = chain.clock.now()
  const { points, at } = expiringPoints(member, now)
  return {
    score_card: {
      score: member.score,
      balance: toYuan(sum(member.balances, ({ balance }) => toCents(balance))),
      current_level: Math.max(1, member.rank),
      expired_score: points,
      expired_score_time: at,
    },
    card_voucher_list: storedValueRecords(member, now).filter(({ error }) => !error),
  }
}
