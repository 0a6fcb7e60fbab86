/** The names for the values of `label_type`, from 0 on: all, new, for points only, for points and money. */
export const LABELS = ['全部', '积分上新', '全积分兑换', '积分+钱兑换']
