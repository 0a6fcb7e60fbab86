/** A shopping list for an occasion. */
export interface SceneTopic {
  id: string
  /** The categories and subcategories that list the topic, by the ends of their ids. */
  places: string[]
  name: string
  desc: string
  /** The lowest price, in yuan. The app shows it as a "from" price. */
  price: string
  /** The icons in the topic's picture. Without icons, it has no picture. */
  icons: string[]
  /** The goods under each heading, by name and size, with the number of pieces that is recommended (0: none). */
  groups: Record<string, Record<string, number>>
  /** Selections of the topic's goods, by name. */
  tags?: Record<string, string[]>
  /** Listed below the main topics, under further recommendations. */
  isExtra?: boolean
}

export interface SceneCategory {
  id: string
  name: string
  children?: { id: string, name: string }[]
}

const CHILDREN: Record<string, string[]> = { 今晚吃什么: ['15分钟上桌', '热汤热菜'] }

/** The categories of a scene. They are the same for all scenes, except for their ids. */
export function categoriesOf(sceneId: string): SceneCategory[] {
  return ['今晚吃什么', '元气早餐', '周末小聚'].map((name, at) => {
    const id = `${sceneId}${at + 1}`
    return { id, name, children: CHILDREN[name]?.map((child, place) => ({ id: `${id}${place + 1}`, name: child })) }
  })
}

export const SCENE_GROUNDS: Record<string, string> = { 501: '#F1F9F4', 502: 'FFF4E8', 503: '#EEF8E6', 504: '' }

/** `places` hold category ids without the scene's id at their start, because all scenes have the same categories. */
export const SCENE_TOPICS: SceneTopic[] = [
  {
    id: '5901',
    places: ['11', '3'],
    name: '在家吃火锅',
    desc: '锅底、涮菜、蘸料一次配齐',
    price: '88.90',
    icons: ['pot-of-food', 'bacon', 'leafy-green'],
    groups: {
      锅底蘸料: { '番茄火锅底料 200g': 1, '香醋 500ml': 0 },
      涮肉: { '肥牛卷 250g': 2, '羊肉卷 300g': 1, '青虾滑 150g': 1 },
      时蔬豆制品: { '娃娃菜 3颗装': 1, '菠菜 300g': 1, '火锅豆腐 300g': 3 },
    },
    tags: {
      两人份: ['番茄火锅底料 200g', '肥牛卷 250g', '青虾滑 150g', '娃娃菜 3颗装', '火锅豆腐 300g'],
      四人份: ['番茄火锅底料 200g', '肥牛卷 250g', '羊肉卷 300g', '青虾滑 150g', '娃娃菜 3颗装', '菠菜 300g', '火锅豆腐 300g'],
    },
  },
  {
    id: '5902',
    places: ['11', '12'],
    name: '葱油鸡配青菜',
    desc: '一只鸡，两样菜',
    price: '39',
    icons: [],
    groups: { 主菜: { '三黄鸡 1只约1kg': 1 }, 配菜: { '上海青 300g': 1, '小葱 50g': 1, '生姜 200g': 1 } },
    tags: { 推荐搭配: ['三黄鸡 1只约1kg', '上海青 300g', '小葱 50g', '生姜 200g'] },
  },
  {
    id: '5903',
    places: ['2', '11'],
    name: '吐司牛奶早餐',
    desc: '5分钟吃好一顿早餐',
    price: '12.50',
    icons: ['bread', 'glass-of-milk', 'egg'],
    groups: { 烘焙: { '北海道吐司 400g': 1, '法式可颂 2个装': 0 }, 乳品蛋类: { '每日鲜牛奶 950ml': 1, '谷物鲜鸡蛋 10枚': 1, '动物黄油 200g': 0 } },
    tags: { 经典: ['北海道吐司 400g', '每日鲜牛奶 950ml', '谷物鲜鸡蛋 10枚'] },
  },
  {
    id: '5904',
    places: ['2', '3', '12'],
    name: '披萨之夜',
    desc: '开箱加热，配上气泡水',
    price: '0',
    icons: ['pizza', 'french-fries', 'beverage-box'],
    groups: { 主食小吃: { '培根披萨 9寸': 1, '黄金薯条 1kg': 1 }, 饮料: { '气泡水白桃味 6罐装': 1 } },
    isExtra: true,
  },
  {
    id: '5905',
    places: ['11', '2'],
    name: '水果拼盘',
    desc: '洗净切好，饭后来一盘',
    price: '25.80',
    icons: ['strawberry', 'kiwi-fruit', 'tangerine'],
    groups: { 鲜果: { '红颜草莓 300g': 1, '绿心猕猴桃 6个装': 1, '赣南脐橙 1.5kg': 0 } },
    isExtra: true,
  },
]
