import type { ElectronicCardGiftRecord, ElectronicCardPackItem } from '@/api/gift-cards'
import { GiftStatus } from '@/constants/order'
import { isSet, numberOr } from '@/utils/numeric'

/** The tabs of the card pack, with the values that the card service expects as `status`. */
export enum PackTab {
  BOUGHT = '1',
  RECEIVED = '2',
  GIVEN = '4',
}

export const PACK_TABS = [
  { key: PackTab.BOUGHT, name: '已购电子卡' },
  { key: PackTab.RECEIVED, name: '我收到的卡' },
  { key: PackTab.GIVEN, name: '赠送记录' },
]

export const ALL_CARDS = '4'

export const CARD_FILTERS = [
  { value: ALL_CARDS, name: '全部' },
  { value: '2', name: '已过期' },
  { value: '3', name: '已退卡' },
  { value: '5', name: '可赠送' },
  { value: '6', name: '已使用' },
]

/** Returns what the member can do with a card, and the stamp for one that can't be used any more. */
export function describePackCard({ expired_status, cancel_card_status, send_status_btn, card_voucher }: ElectronicCardPackItem) {
  const isHandedBack = isSet(cancel_card_status)
  const isUsable = !isHandedBack && !isSet(expired_status)
  return {
    isUsable,
    canBeGiven: isUsable && isSet(send_status_btn),
    stamp: isUsable ? undefined : isHandedBack ? 'isback' : 'isout',
    // If the service doesn't say it, the card is for one order.
    isForOneOrder: numberOr(1, card_voucher?.once) !== 0,
  }
}

interface GiftState { text: string, stamp?: string }

/** Returns a text that says what has become of a gift, and the stamp for it. */
export function describeGift({ gift_status, gift_limit_time_format, get_nickname }: ElectronicCardGiftRecord): GiftState {
  const states: Record<string, GiftState> = {
    [GiftStatus.UNCLAIMED]: { text: `预计将于 ${gift_limit_time_format} 过期, 超时将退回礼卡卡包` },
    [GiftStatus.CLAIMED]: { text: `已被好友${get_nickname ? `【${get_nickname}】` : ''}领取`, stamp: 'claimed' },
    [GiftStatus.RETURNED]: { text: '过期未被领取，已退回礼卡卡包', stamp: 'returned' },
    [GiftStatus.WITHDRAWN]: { text: '已撤回赠送，礼卡已退回卡包', stamp: 'getback' },
  }
  return states[String(gift_status)] ?? { text: '' }
}
