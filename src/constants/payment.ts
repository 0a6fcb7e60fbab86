/** How an order is paid; the services send the code as text or as a number. */
export enum PayChannel {
  WECHAT = '63',
  ALIPAY = '73',
  /** A web page on which the customer chooses again. */
  WEB_CASHIER = '79',
  /** The bank's own page; `pay` does not open it. */
  BANK = '66',
}

/** What the services say of a payment; anything else: not paid. */
export enum PayStatus {
  /** Under way, or not even begun. */
  PENDING = '5',
  PAID = '10',
}

/** `errno` of refusals that tell how a payment stands. */
export enum PayErrno {
  ALREADY_PAID = '153006',
  NOT_SETTLED = '5000001',
}

/** As the phones name the payment apps. */
export type PayProvider = 'wxpay' | 'alipay'

/** Over web pages that take money, until they bring a title of their own. */
export const CASHIER_TITLE = '禾岚收银台'
