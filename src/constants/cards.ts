/** Which cards a list shows, and how a card's face looks. */
export enum CardStatus {
  NORMAL = 'NORMAL',
  INVALID = 'INVALID',
}

/** What is bound to the account: the page's option `type`. */
export enum CardType {
  /** By the text that came with it, and a code sent to the phone. */
  VIRTUAL = 'VIRTUAL',
  /** By its number and password. */
  PHYSICAL = 'PHYSICAL',
}

/** The `type` of a stored-value card that no list shows. */
export const HIDDEN_CARD_TYPE = '16'

export enum BalanceFlowType {
  ALL = 'all',
  INCOME = 'income',
  PAY = 'pay',
}
