import type { Goods } from './goods'
import type { Offer } from './offers'
import { LineType } from './carts'
import { TEST_OFFERS } from './offers'

/** The kinds of promotion, which the app knows as `temp_type`. */
export enum Activity {
  Offer = 1,
  Bundle = 2,
  FlashSale = 5,
  SingleExchange = 6,
  BundleExchange = 7,
  ConditionalExchange = 8,
  StorewideExchange = 9,
  SingleReward = 10,
  BundleReward = 11,
  ConditionalReward = 12,
  StorewideReward = 13,
  FirstOrder = 14,
  Exposure = 15,
  TasteFresh = 16,
  Stamps = 17,
  TasteTest = 18,
  Points = 100,
}

/** What the cart offers when enough of the goods that take part are chosen. Goods are listed by name and size. */
export interface Promotion {
  id: string
  activity: Activity
  name: string
  desc: string
  link?: string
  /** The goods that take part. If missing, all goods of the order do. */
  goods?: string[]
  /** How many yuan or pieces of these goods are needed. If both are missing: one piece of each. */
  fromYuan?: number
  fromPieces?: number
  /** The reduction for one piece of each of the goods together, in yuan. */
  off?: number
  offers?: Record<string, Offer>
  /** The free goods, and how many pieces of each there are. */
  gifts?: Record<string, number>
  /** How many different offers or gifts a customer can choose for one order. */
  choice?: number
  /** The promotion ends today, and the cart counts down to its end. */
  endsToday?: boolean
  rulePosition?: number
}

export const PROMOTIONS: Promotion[] = [
  { id: '3002', activity: Activity.Bundle, name: '组合价', desc: '丸子、豆腐、底料一起买，立减8元', link: '去凑单', goods: ['牛筋丸 500g', '火锅豆腐 300g', '番茄火锅底料 200g'], off: 8 },

  { id: '3006', activity: Activity.SingleExchange, name: '换购', desc: '买披萨，饮料1元起换购', link: '去换购', goods: ['芝士榴莲披萨 7寸', '培根披萨 9寸'], fromPieces: 1, choice: 1, offers: { '柠檬红茶 500ml': { price: 1, pieces: 2 }, '气泡水白桃味 330ml': { price: 1.5, pieces: 2 } } },
  { id: '3007', activity: Activity.BundleExchange, name: '换购', desc: '面粉和黄油一起买，超值换购', link: '去换购', goods: ['高筋面粉 1kg', '动物黄油 200g'], choice: 1, offers: { '每日鲜牛奶 250ml': { price: 2.9, pieces: 1 } } },
  { id: '3008', activity: Activity.ConditionalExchange, name: '换购', desc: '方便速食满30元，酱料超值换购', link: '去换购', goods: ['红油担担面 4盒装', '老坛酸菜面 5包', '兴化米粉 400g'], fromYuan: 30, choice: 1, offers: { '蒜蓉辣酱 230g': { price: 3.9, pieces: 1 }, '香醋 500ml': { price: 3.9, pieces: 1 } } },
  {
    id: '3009',
    activity: Activity.StorewideExchange,
    name: '全场换购',
    desc: '满49元可超值换购2款商品',
    link: '更多换购',
    fromYuan: 49,
    choice: 2,
    offers: {
      '小葱 50g': { price: 0.1, pieces: 1 },
      '生姜 200g': { price: 1.9, pieces: 2 },
      '海盐 400g': { price: 1.9, pieces: 1 },
      '厨房纸巾 2卷': { price: 5.9, pieces: 2 },
      '原切薯片 70g': { price: 2.9, pieces: 2 },
      '安岳黄柠檬 3个装': { price: 2.9, pieces: 1 },
      '食品保鲜袋 100只': { price: 4.9, pieces: 1 },
    },
  },

  { id: '3010', activity: Activity.SingleReward, name: '买赠', desc: '买2件送零食1份', link: '再逛逛', goods: ['黄油曲奇 200g'], fromPieces: 2, choice: 1, gifts: { '水果软糖 120g': 1, '海苔脆片 40g': 1 } },
  { id: '3011', activity: Activity.BundleReward, name: '买赠', desc: '牙刷牙膏一起买，送香皂', goods: ['软毛牙刷 4支', '草本牙膏 120g'], choice: 1, gifts: { '椰油香皂 3块': 1 } },
  { id: '3012', activity: Activity.ConditionalReward, name: '满赠', desc: '坚果满60元，任选2款赠品', link: '再逛逛', goods: ['每日坚果 7包', '开心果 200g', '盐焗花生 300g'], fromYuan: 60, choice: 2, gifts: { '葡萄干 250g': 1, '芒果干 100g': 1, '糖炒板栗仁 100g': 2 } },
  { id: '3013', activity: Activity.StorewideReward, name: '满赠', desc: '满199元送便当盒', fromYuan: 199, choice: 1, gifts: { '大号便当盒 1个': 1 } },

  { id: '3017', activity: Activity.Stamps, name: '集点', desc: '集满5点，超值带走', offers: { '每日鲜牛奶 950ml': { price: 5.9, pieces: 1 } } },
  { id: '3018', activity: Activity.TasteTest, name: '测评', desc: '限选3份，收货后说说您的看法', choice: 3, offers: TEST_OFFERS },
  { id: '3101', activity: Activity.Points, name: '积分兑换', desc: '', link: '去兑换', offers: { '原木抽纸 6包': { price: 0, pieces: 3, points: 300 } } },
  { id: '3102', activity: Activity.Points, name: '积分兑换', desc: '', link: '去兑换', offers: { '洋槐蜂蜜 500g': { price: 9.9, pieces: 2, points: 500 } } },
  ...Object.entries({
    3103: ['消毒湿巾 80抽', 0, 180],
    3104: ['每日鲜牛奶 250ml', 0.9, 50],
    3105: ['柠檬洗洁精 500g', 1, 120],
    3106: ['智利车厘子 500g', 19.9, 900],
    3107: ['草本牙膏 120g', 0, 260],
    3108: ['椰油香皂 3块', 0, 240],
  } satisfies Record<string, [name: string, price: number, points: number]>).map(([id, [name, price, points]]): Promotion =>
    ({ id, activity: Activity.Points, name: '积分兑换', desc: '', link: '去兑换', offers: { [name]: { price, pieces: 5, points } } })),
]

const TYPES: Partial<Record<LineType, Activity[]>> = {
  [LineType.Exchange]: [Activity.SingleExchange, Activity.BundleExchange, Activity.ConditionalExchange, Activity.StorewideExchange],
  [LineType.Stamps]: [Activity.Stamps],
  [LineType.Points]: [Activity.Points],
  [LineType.Test]: [Activity.TasteTest],
}

export const isExchange = ({ activity }: Promotion) => Boolean(TYPES[LineType.Exchange]?.includes(activity))

/** The offer by which a goods can go into the cart as `type`. Without `billId`, the first one for these goods. */
export function findOffer(type: LineType, { name }: Goods, billId = '') {
  const promotion = PROMOTIONS.find(({ id, activity, offers }) => TYPES[type]?.includes(activity) && offers?.[name] && (!billId || id === billId))
  const offer = promotion?.offers?.[name]
  return promotion && offer && { promotion, offer }
}
