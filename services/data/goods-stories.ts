/** The texts for the goods of one department: what their packages say, and how the chain advertises them. */
export interface Story {
  /** A short text that advertises the goods, shown on their picture. */
  sellpoint: string
  /** The rows of the nutrition table: the amount in 100 g, and its share of the daily need. Missing for fresh goods. */
  nutrients?: [name: string, amount: string, share: string][]
  ingredients?: string
  origin: string
  keeps: string
}

export const NUTRIENT_HEADING = ['项目', '每100克', 'NRV%']

/** By department. Household goods have no story. */
export const STORIES: Partial<Record<string, Story>> = {
  蔬菜: { sellpoint: '当日采收，全程冷链，叶叶新鲜', origin: '福建', keeps: '冷藏3天' },
  水果: { sellpoint: '产地直采，颗颗挑选', origin: '见包装', keeps: '冷藏5天' },
  肉禽蛋: { sellpoint: '每批检疫，0-4℃冷鲜到店', origin: '福建', keeps: '冷藏3天' },
  海鲜水产: { sellpoint: '码头直供，当日到店', origin: '福建东山', keeps: '冷藏1天' },
  乳品烘焙: {
    sellpoint: '短保新鲜，不加防腐剂',
    ingredients: '生牛乳、小麦粉、鸡蛋、白砂糖',
    nutrients: [['能量', '273千焦', '3%'], ['蛋白质', '3.2克', '5%'], ['脂肪', '3.8克', '6%'], ['碳水化合物', '4.8克', '2%'], ['钠', '58毫克', '3%'], ['钙', '105毫克', '13%']],
    origin: '福建厦门',
    keeps: '冷藏7天',
  },
  米面粮油: {
    sellpoint: '当季新粮，小批量加工',
    ingredients: '见包装，不添加香精',
    nutrients: [['能量', '1459千焦', '17%'], ['蛋白质', '7.4克', '12%'], ['脂肪', '0.8克', '1%'], ['碳水化合物', '77.2克', '26%'], ['钠', '4毫克', '0%']],
    origin: '黑龙江',
    keeps: '常温12个月',
  },
  速食冷冻: {
    sellpoint: '急冻锁鲜，十分钟上桌',
    ingredients: '小麦粉、猪肉、饮用水、韭菜、植物油、食用盐、酿造酱油、白砂糖',
    nutrients: [['能量', '904千焦', '11%'], ['蛋白质', '7.9克', '13%'], ['脂肪', '9.6克', '16%'], ['碳水化合物', '24.5克', '8%'], ['钠', '560毫克', '28%']],
    origin: '福建泉州',
    keeps: '冷冻9个月',
  },
  酒水饮料: {
    sellpoint: '冰镇更好喝',
    ingredients: '饮用水、白砂糖、浓缩果汁、二氧化碳',
    nutrients: [['能量', '180千焦', '2%'], ['蛋白质', '0克', '0%'], ['脂肪', '0克', '0%'], ['碳水化合物', '10.6克', '4%'], ['钠', '12毫克', '1%']],
    origin: '福建',
    keeps: '常温12个月',
  },
  休闲零食: {
    sellpoint: '独立小包，分享刚刚好',
    ingredients: '小麦粉、黄油、白砂糖、鸡蛋、食用盐',
    nutrients: [['能量', '2100千焦', '25%'], ['蛋白质', '6.1克', '10%'], ['脂肪', '24.8克', '41%'], ['碳水化合物', '63.2克', '21%'], ['钠', '310毫克', '16%']],
    origin: '福建漳州',
    keeps: '常温9个月',
  },
}
