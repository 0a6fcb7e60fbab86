/** Whether a card can still be used. Cards that can't are in a list of their own, and look different. */
export enum CardStatus {
  NORMAL = 'NORMAL',
  INVALID = 'INVALID',
}

/** The kinds of cards that the customer can bind to the account. The page for binding has them as its option `type`. */
export enum CardType {
  /** Bound by its channel number or the customer's identity document, and a code sent to the phone. */
  VIRTUAL = 'VIRTUAL',
  /** Bound by its number and password. */
  PHYSICAL = 'PHYSICAL',
}

/** The `type` of stored-value cards that the member's list leaves out. */
export const HIDDEN_CARD_TYPE = '16'

export enum BalanceFlowType {
  ALL = 'all',
  INCOME = 'income',
  PAY = 'pay',
}
