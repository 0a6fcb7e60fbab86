/** The kinds of message that a member can switch off. */
export const NOTICE_KINDS = [
  { message_type: '1', name: '订单消息', templates: [['order-paid', '支付成功通知'], ['order-sent', '配送通知']], mustConfirm: true },
  { message_type: '2', name: '账户通知', templates: [['points', '积分变动通知'], ['coupon', '优惠券到期提醒']], mustConfirm: false },
  { message_type: '3', name: '营销消息', templates: [['offers', '优惠活动推荐']], mustConfirm: false },
] as const
