import type { Goods } from './goods'

export interface Ranking {
  id: string
  title: string
  desc: string
  colour: string
  /** The icon in the ranking's header. */
  icon: string
  /** In the order of their places, the first place first. */
  goods: Goods[]
}

type Row = [title: string, desc: string, colour: string, icon: string, goods: string[]]

const ROWS: Row[] = [
  ['人气热卖榜', '近30天门店销量', '#0E6B55', 'fire', [
    '谷物鲜鸡蛋 10枚',
    '黑猪五花肉 350g',
    '红颜草莓 300g',
    '西兰花 350g',
    '每日鲜牛奶 950ml',
    '高山香蕉 750g',
    '三黄鸡 1只约1kg',
    '贵妃小番茄 300g',
    '北海道吐司 400g',
    '沙茶酱 200g',
    '梭子蟹 1只约250g',
    '原木抽纸 6包',
  ]],
  ['鲜果回购榜', '买过还想买', '#B5442E', 'red-apple', [
    '库尔勒香梨 1kg',
    '阳光玫瑰 500g',
    '烟台红富士 4个装',
    '智利车厘子 500g',
    '平和琯溪蜜柚 1个约1.2kg',
    '麒麟西瓜 半个约2kg',
    '云南蓝莓 125g',
    '海南金煌芒 1kg',
    '绿心猕猴桃 6个装',
  ]],
  ['海鲜尝鲜榜', '当日到店，活力现捞', '#1F5E8C', 'fish', [
    '东海大黄鱼 400g',
    '鲜活基围虾 300g',
    '梭子蟹 1只约250g',
    '波士顿龙虾 1只约500g',
    '三文鱼刺身 150g',
    '花蛤 500g',
    '冰鲜金鲳鱼 500g',
    '阿拉斯加野生帝王蟹熟冻整只礼盒 附食用剪刀与姜醋汁 1只约2kg',
  ]],
  ['元气早餐榜', '10分钟上桌', '#B07A1C', 'bread', [
    '高钙低脂奶 950ml',
    '法式可颂 2个装',
    '原制奶酪片 10片',
    '儿童奶酪棒 5支',
    '鲜肉小笼包 12个',
    '无糖希腊酸奶 150g',
    '贝果 3个装',
    '即食燕麦片 800g',
  ]],
  ['福建手信榜', '寄得到全国', '#7A4A2B', 'wrapped-gift', [
    '鼓浪屿馅饼 8枚',
    '安溪铁观音 125g',
    '沙茶酱 200g',
    '兴化米粉 400g',
    '永春芦柑 2.5kg',
    '手打鱼丸 400g',
  ]],
  ['围炉涮锅榜', '天冷了，涮起来', '#8E2F2A', 'pot-of-food', [
    '肥牛卷 250g',
    '羊肉卷 300g',
    '青虾滑 150g',
    '番茄火锅底料 200g',
    '火锅豆腐 300g',
    '鲜香菇 250g',
    '手打鱼丸 400g',
  ]],
]

/** Goods ranked by how well they sell. */
export function createRankings(goods: Goods[]) {
  const byName = new Map(goods.map(one => [one.name, one]))
  const all = ROWS.map(([title, desc, colour, icon, names], at): Ranking => ({
    id: String(9001 + at),
    title,
    desc,
    colour,
    icon,
    goods: names.map((name) => {
      const found = byName.get(name)
      if (!found)
        throw new Error(`No goods ${name}`)
      return found
    }),
  }))

  /** The first ranking in which a goods stands, and its place there. */
  function placeOf(goods: Goods) {
    const ranking = all.find(one => one.goods.includes(goods))
    return ranking && { ranking, place: ranking.goods.indexOf(goods) + 1 }
  }

  return {
    all,
    byId: (id: unknown) => all.find(ranking => ranking.id === String(id)),
    placeOf,
    /** A number to sort goods by how well they sell, the best first. Goods in a ranking come before all others. */
    favourOf: (goods: Goods) => placeOf(goods)?.place ?? 100 + Number(goods.goods_id) * 7919 % 997,
  }
}
