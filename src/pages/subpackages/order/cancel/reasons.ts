export interface CancelReason {
  id: number
  name: string
}

/** Listed as customers see them, which is not by `id`. */
export const CANCEL_REASONS: readonly CancelReason[] = [
  { id: 1, name: '临时有事，不要了' },
  { id: 2, name: '配送速度太慢' },
  { id: 3, name: '商品与预期不符/商品有错误' },
  { id: 6, name: '优惠券无法使用' },
  { id: 4, name: '骑手提前点送达' },
  { id: 5, name: '其他' },
]
