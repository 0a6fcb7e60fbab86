/** The filter by what an item costs and since when it is there; the services count them from 0. */
export const LABELS = ['全部', '积分上新', '全积分兑换', '积分+钱兑换']
