import type { PayListEntry, PayListInfo } from '@/api/in-store-records'
import { toNumber } from './numeric'

const BY_CARD = '卡券支付'

/** Returns how a purchase at a till was paid. Several cards are numbered. `balance` is what is left on the first. */
export function readPayments(info?: PayListInfo | null) {
  const payments = info?.pay_list ?? []
  const isCard = ({ pay_type }: PayListEntry) => pay_type.includes(BY_CARD)
  const cards = payments.filter(isCard)
  let number = 0
  const isSeveral = cards.length > 0 && toNumber(info?.is_more) === 1
  return {
    payments: isSeveral
      ? payments.map(payment => isCard(payment) ? { ...payment, pay_type: `卡券${++number}支付` } : payment)
      : payments,
    byCard: cards.length > 0,
    isSeveral,
    balance: cards[0]?.card_money ?? '0.00',
  }
}
