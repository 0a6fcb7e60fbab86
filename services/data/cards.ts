import { isoDay } from './days'

/** A card that pays a part of an order. */
export interface Card {
  card_no: string
  name: string
  /** Yuan. */
  balance: number
  expire: string
  /** Bought or given; a stored-value card is the customer's own money. */
  isStoredValue: boolean
  /** Its whole balance goes with one order. */
  isForOneOrder: boolean
}

export function demoCards(): Card[] {
  return [
    { card_no: '6601000000018', name: '禾岚储值卡', balance: 100, expire: '2029-12-31', isStoredValue: true, isForOneOrder: false },
    { card_no: '8801000000025', name: '员工福利卡', balance: 30, expire: '2027-12-31', isStoredValue: false, isForOneOrder: true },
    { card_no: '6601000000026', name: '禾岚储值卡', balance: 12, expire: '2025-12-31', isStoredValue: true, isForOneOrder: false },
  ]
}

/** Why a card pays for nothing any more; empty while it does. */
export function cardObstacle({ expire, balance }: Card, now: Date) {
  if (expire && expire < isoDay(now))
    return '该卡已过期'
  return balance > 0 ? '' : '该卡余额为0'
}
