/** What the customer wants to change while goods are being added to a paid order. */
export enum AppendOrderChangeReason {
  CHANGE_ADDRESS = 1,
  CHANGE_STORE = 2,
  CHANGE_DELIVERY = 3,
  CHANGE_BUSINESS_TYPE = 4,
  CHANGE_DELIVERY_TIME = 5,
}

export const APPEND_ORDER_CHANGE_LABELS: Readonly<Record<AppendOrderChangeReason, string>> = {
  [AppendOrderChangeReason.CHANGE_ADDRESS]: '更换地址',
  [AppendOrderChangeReason.CHANGE_STORE]: '更换门店',
  [AppendOrderChangeReason.CHANGE_DELIVERY]: '更换配送方式',
  [AppendOrderChangeReason.CHANGE_BUSINESS_TYPE]: '更换业态',
  [AppendOrderChangeReason.CHANGE_DELIVERY_TIME]: '需切换配送时间',
}
