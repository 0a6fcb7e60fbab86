/** What the customer needs an SMS code for. */
export enum SmsType {
  BIND_MOBILE = 3,
  BIND_CARD = 4,
  BIND_PARTNER = 17,
  LOGIN = 20,
  DELETE_ACCOUNT = 21,
}

/** `source_type` of the login calls; this app is HL. */
export enum SourceType {
  BOOK = 'book',
  NEXT = 'next',
  HL = 'hl',
}
