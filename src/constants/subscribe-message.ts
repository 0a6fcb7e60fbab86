/** Kinds of messages that the mini program's user subscribes to. */
export enum SubscribeMessageType {
  GOODS_ARRIVE = 'goods_arrive',
  PAY_TAKE = 'pay_take',
  PAY_DELIVER = 'pay_deliver',
  CARD_PAY_OR_REFUND_NOTICE = 'card_pay_or_refund_notice',
}
