/** A reduced price for a limited number of pieces. */
export interface FlashSale {
  price: number
  total: number
  left: number
  /** How many pieces one customer can buy. If missing, as many as are left. */
  perCustomer?: number
}

/** Pieces of the same goods that cost less, because they expire sooner. */
interface Batch {
  price: number
  stock: number
  /** In how many days the batch expires; 0: today. */
  endsIn: number
}

/** How the store can prepare the goods before packing, such as by cutting: choices and their surcharges, in yuan. */
type Preparations = Record<string, Record<string, number>>

/** How and when customers get a goods that has to be ordered days ahead. */
export interface Booking {
  /** 1 delivered or collected, 2 collected, 3 by parcel, 4 delivered. */
  kind: 1 | 2 | 3 | 4
  name: string
  days: number
  periods: string[]
}

/** What makes a goods different from the others on its shelf. `labels` are copied into its record for the app. */
export interface Special {
  /** A `Business`. */
  business?: number
  stock?: number
  promotion?: number
  promotionLabel?: string
  maxPerOrder?: number
  /** The second piece costs half. */
  isSecondHalf?: boolean
  /** The higher price that other shops ask, shown for comparison. */
  market?: number
  flash?: FlashSale
  /** The taste-fresh price, for customers who try new goods, and how many pieces they can buy at it. */
  tasteFresh?: { price: number, pieces: number }
  batch?: Batch
  preparations?: Preparations
  booking?: Booking
  /** The app shows the newcomer's coupon with the goods, if the member has one. */
  takesCoupon?: boolean
  labels?: Record<string, unknown>
}

const FISH = { 宰杀处理: { 鲜活不处理: 0, 去鳞去内脏: 0, 去内脏切段: 1.5 } }
const CHOPPED = { 切法: { 整只: 0, 斩大块: 0, 斩小块: 0 }, 配料: { 不要配料: 0, 姜葱料包: 1.5 } }

/** The goods with special features, by name and size. */
export const SPECIALS: Partial<Record<string, Special>> = {
  '红颜草莓 300g': { flash: { price: 19.9, total: 200, left: 86, perCustomer: 2 } },
  '黑猪五花肉 350g': { flash: { price: 17.9, total: 150, left: 18 } },
  '智利车厘子 500g': { flash: { price: 29.9, total: 100, left: 0, perCustomer: 1 } },
  '三文鱼刺身 150g': { flash: { price: 35.9, total: 60, left: 0 }, batch: { price: 22.9, stock: 4, endsIn: 0 } },
  '库尔勒香梨 1kg': { flash: { price: 14.9, total: 300, left: 240 }, labels: { temp_type: 15, rule_position: 1 } },
  '高钙低脂奶 950ml': { promotion: 14.9, promotionLabel: '超值购', labels: { temp_type: 15, rule_position: 2 } },

  '北海道吐司 400g': { batch: { price: 6.9, stock: 8, endsIn: 1 } },
  '原制奶酪片 10片': { batch: { price: 11.9, stock: 5, endsIn: 6 } },

  '东海大黄鱼 400g': { preparations: FISH },
  '冰鲜金鲳鱼 500g': { preparations: FISH },
  '三黄鸡 1只约1kg': { preparations: CHOPPED },
  '精品排骨 400g': { preparations: { 切法: { 切小段: 0, 不切: 0 } } },
  '精品排骨 800g': { preparations: { 切法: { 切小段: 0, 不切: 0 } } },

  '梭子蟹 1只约250g': { booking: { kind: 1, name: '次日起 到店或送达', days: 3, periods: ['09:00-12:00', '15:00-18:00'] } },
  '波士顿龙虾 1只约500g': { booking: { kind: 4, name: '次日送达', days: 1, periods: ['10:00-18:00'] } },
  '手作鲜果生日蛋糕 6寸': { booking: { kind: 2, name: '提前1天预订 到店自提', days: 7, periods: ['10:00-14:00', '14:00-18:00', '18:00-21:00'] } },
  '阿拉斯加野生帝王蟹熟冻整只礼盒 附食用剪刀与姜醋汁 1只约2kg': { market: 1599, booking: { kind: 3, name: '48小时内发货', days: 5, periods: [] } },

  '儿童奶酪棒 5支': { tasteFresh: { price: 9.9, pieces: 1 } },
  '贵妃小番茄 300g': { tasteFresh: { price: 4.9, pieces: 2 } },
  '云南蓝莓 125g': { tasteFresh: { price: 6.9, pieces: 1 } },
  '葡式蛋挞 4个装': { tasteFresh: { price: 5.9, pieces: 1 } },
  '每日坚果 7包': { tasteFresh: { price: 14.9, pieces: 1 } },

  '鼓浪屿馅饼 8枚': { business: 4, stock: 260 },
  '安溪铁观音 125g': { business: 4, stock: 90, market: 79 },

  '平和琯溪蜜柚 1个约1.2kg': { labels: { weight_unit_price: '5.40' } },
  '高山香蕉 750g': { promotion: 4.9, promotionLabel: '首单价', maxPerOrder: 1, labels: { first_sale: 1 } },
  '黄牛腱子 350g': { takesCoupon: true },
  '澳洲眼肉牛排 200g': { takesCoupon: true, market: 59.9 },
  '羊肉卷 300g': { isSecondHalf: true, labels: { discount_desc: '第2件半价', limit_desc: '限前2件' } },
  '有机小米 1kg': { labels: { tag: { name: '有机', color: '#3C9A5F' } } },
  '有机纯牛奶 12盒装': { market: 79.9, labels: { tag: { name: '有机', color: '#3C9A5F' } } },
  '沙茶酱 200g': { labels: { goods_tag_id: 'T01', goods_tag: '厦门人回购榜第1名' } },
  '谷物鲜鸡蛋 10枚': { labels: { goods_tag_id: 'T02', goods_tag: '近7天1.2万人买过' } },
  '西兰花 350g': { labels: { goods_tag_id: 'T02', goods_tag: '近7天9000人买过' } },
}
