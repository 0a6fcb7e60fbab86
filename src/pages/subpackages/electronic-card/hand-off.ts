import type { ElectronicCardCheckoutData, ElectronicCardCheckoutLine } from '@/api/gift-cards'

/** The storage keys of what a selling page leaves for the checkout: the checked cart, and the lines to order. */
const ELECTRONIC_CARD_CHECKOUT_DATA_KEY = 'electronicCardCheckoutData'
const ELECTRONIC_CARD_CHECKOUT_LIST_KEY = 'electronicCardCheckoutList'

/** The name of an app event. It is sent once for each order that the checkout has made, before the order is paid. */
export const CARD_ORDER_CREATED = 'electronic-card-order-created'

export function handOver(data: ElectronicCardCheckoutData, lines: ElectronicCardCheckoutLine[]) {
  uni.setStorageSync(ELECTRONIC_CARD_CHECKOUT_DATA_KEY, data)
  uni.setStorageSync(ELECTRONIC_CARD_CHECKOUT_LIST_KEY, lines)
}

export function dropHandOff() {
  uni.removeStorageSync(ELECTRONIC_CARD_CHECKOUT_DATA_KEY)
  uni.removeStorageSync(ELECTRONIC_CARD_CHECKOUT_LIST_KEY)
}

/** Returns what the selling page has handed over, and removes it from the storage. */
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
