import type { ElectronicCardCheckoutData, ElectronicCardCheckoutLine } from '@/api/gift-cards'

/** What a selling page leaves in the storage for the checkout: the checked cart, and the lines that it was asked for. */
const ELECTRONIC_CARD_CHECKOUT_DATA_KEY = 'electronicCardCheckoutData'
const ELECTRONIC_CARD_CHECKOUT_LIST_KEY = 'electronicCardCheckoutList'

/** Sent once for each order that the checkout has made, before it is paid. */
export const CARD_ORDER_CREATED = 'electronic-card-order-created'

export function handOver(data: ElectronicCardCheckoutData, lines: ElectronicCardCheckoutLine[]) {
  uni.setStorageSync(ELECTRONIC_CARD_CHECKOUT_DATA_KEY, data)
  uni.setStorageSync(ELECTRONIC_CARD_CHECKOUT_LIST_KEY, lines)
}

export function dropHandOff() {
  uni.removeStorageSync(ELECTRONIC_CARD_CHECKOUT_DATA_KEY)
  uni.removeStorageSync(ELECTRONIC_CARD_CHECKOUT_LIST_KEY)
}

/** Can be read once. */
export function takeHandOff(): { data?: ElectronicCardCheckoutData, lines: ElectronicCardCheckoutLine[] } {
  try {
    return {
      data: uni.getStorageSync(ELECTRONIC_CARD_CHECKOUT_DATA_KEY) || undefined,
      lines: uni.getStorageSync(ELECTRONIC_CARD_CHECKOUT_LIST_KEY) || [],
    }
  }
  finally {
    dropHandOff()
  }
}
