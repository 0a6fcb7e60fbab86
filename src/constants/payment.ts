/** How an order is paid; the services send the code as text or as a number. */
export enum PayChannel {
  WECHAT = '63',
  ALIPAY = '73',
  /** A web page on which the customer chooses once more how to pay. */
  WEB_CASHIER = '79',
  /** The bank's own page. `pay` does not open it: use `bankPageOf`. */
  BANK = '66',
}

/** The state of a payment in the services' answers. Any other value means that it is not paid. */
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

/** The payment apps, by the names that the phone's payment call uses. */
export type PayProvider = 'wxpay' | 'alipay'

/** The title above a web page on which the customer pays, until the web page sets its own. */
export const CASHIER_TITLE = '禾岚收银台'
