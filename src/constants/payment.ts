import { isApp } from '@/platform/build'

/** How an order is paid; the services send the code as text or as a number. */
export enum PayChannel {
  WECHAT = '63',
  ALIPAY = '73',
  /** A web page on which the customer chooses again. */
  WEB_CASHIER = '79',
  /** The bank's own page; `pay` does not open it. */
  BANK = '66',
}

/** Ticked before the customer chooses. */
export const DEFAULT_CURRENCY = isApp ? PayChannel.ALIPAY : PayChannel.WECHAT

/** What the services say of a payment; anything else: not paid. */
export enum PayStatus {
  /** Under way, or not even begun. */
  PENDING = '5',
  PAID = '10',
}
