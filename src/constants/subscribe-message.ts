/** Kinds of messages that the mini program's user subscribes to. */
export enum SubscribeMessageType {
  GOODS_ARRIVE = 'goods_arrive',
}
