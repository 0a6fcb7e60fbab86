import type { BalanceCard, BalanceSummary, CardDetail, CardFlowPage, OtherCard, StoredValueCard } from './card-records'
import type { BalanceFlowType } from '@/constants/cards'
import type { CallOptions } from '@/utils/request/request'
import { SmsType } from '@/constants/login'
import { toNumber, withNumbers } from '@/utils/numeric'
import { listOf, recordOf } from '@/utils/request/answer'
import { requestClient, userCenterClient } from '@/utils/request/request'

const ROWS = 20

/** Reads a page of records. The answer may be null for a card without records. */
const readFlow = (page: CardFlowPage | null) => ({ list: listOf(page?.list), total: toNumber(page?.total) })

/** Returns the number of the next page of records, if there is one. `total` counts the rows of all pages. */
export function getNextFlowPage(pages: { total: number }[], lastPage: number) {
  return pages[pages.length - 1].total > ROWS * lastPage ? lastPage + 1 : undefined
}

/** The query key of the member's stored-value cards, for everything that shows or changes them. */
export const STORED_CARDS_KEY = ['/api/cardVoucher/lists']

export const getStoredValueCards = async (options?: CallOptions) => listOf(await userCenterClient.post<StoredValueCard[] | null>('/api/cardVoucher/lists', undefined, options))
export const getOtherCards = async (options?: CallOptions) => listOf(await requestClient.post<OtherCard[] | null>('/api/card/othercard', undefined, options))

export const deleteCard = (card_id: string) => userCenterClient.write('api/card/delcard', { card_id })

export async function getCardDetail(card_id: string, options?: CallOptions) {
  const card = recordOf(await requestClient.post<CardDetail | null>('api/card/detail/', { card_id }, options))
  return card && withNumbers(card, 'once')
}

export async function getCardFlow(body: { bind_id: string, city: string, page: number }, options?: CallOptions) {
  return readFlow(await userCenterClient.post<CardFlowPage | null>('api/card/flow/', { ...body, page_size: ROWS }, options))
}

export async function getOtherCardFlow(body: { card_id: string, page: number }, options?: CallOptions) {
  return readFlow(await requestClient.post<CardFlowPage | null>('/api/card/othercardflow', { ...body, count: ROWS }, options))
}

/** Sends a code to the phone number that is kept with a card. */
export const sendCardCode = (mobile: string) => userCenterClient.post('api/card/verifybind/', { mobile, type: SmsType.BIND_CARD })

/** The answer is empty if there is no such card to bind. */
export const bindElectronicCard = (body: { city?: string, identity: string, mobile: string, verify: string }) => userCenterClient.write('api/card/bind', body)

export const bindPhysicalCard = (body: { card_no: string, pwd: string }) => userCenterClient.write('api/card/bindAnonymity/', body)

export async function getBalanceCards(city: string, options?: CallOptions) {
  const cards = await userCenterClient.post<BalanceCard[] | null>('/api/user/balanceDetail', { city }, options)
  return listOf(cards).map(card => withNumbers(card, 'once'))
}

export async function getBalanceFlow(body: { city: string, bind_id: string, page: number, type: BalanceFlowType, month: string }, options?: CallOptions) {
  return readFlow(await userCenterClient.post<CardFlowPage | null>('/api/card/balanceflow', { ...body, page_size: ROWS }, options))
}

export const getBalanceSummary = (city: string, options?: CallOptions) => requestClient.post<BalanceSummary>('api/user/getbanlance', { city }, options)
