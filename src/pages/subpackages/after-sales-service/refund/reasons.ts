/** In the order in which customers see them. */
export const REFUND_REASONS = [
  { id: 1, name: '订单取消失败，重新申请售后' },
  { id: 2, name: '商品质量问题' },
  { id: 3, name: '商品与预期不符/商品有错误' },
  { id: 4, name: '配送速度太慢' },
  { id: 6, name: '优惠券无法使用' },
  { id: 5, name: '其他' },
] as const

export type RefundReason = typeof REFUND_REASONS[number]
