/** A picture with a text, such as a banner. A tap on it can open a page. */
export interface Poster {
  id: string
  name: string
  /** The second line of text on the picture. */
  desc: string
  /** The background's gradient, from light to dark. */
  colours: [string, string]
  icons: string[]
  path: string
}

type Row = [name: string, desc: string, colours: Poster['colours'], icons: string[], path: string]

function posters(first: number, rows: Row[]): Poster[] {
  return rows.map(([name, desc, colours, icons, path], at) => ({ id: String(first + at), name, desc, colours, icons, path }))
}

const topicPage = (id: number) => `/pages/subpackages/special-topic/index?topic_id=${id}`
const categoryPage = (id: string) => `/pages/products/sub/index?category_id=${id}`

export const BANNERS = posters(7101, [
  ['今晚吃火锅', '牛羊肉卷 鲜菌时蔬 一次配齐', ['#F6A15B', '#D4502F'], ['pot-of-food', 'bacon', 'brown-mushroom'], topicPage(301)],
  ['冬日鲜果', '脐橙草莓 产地直发', ['#F9C54E', '#EE8A2E'], ['tangerine', 'strawberry', 'lemon'], categoryPage('11')],
  ['早餐10分钟', '牛奶面包鸡蛋 睡醒就送到', ['#7FC9B4', '#2E8C74'], ['glass-of-milk', 'bread', 'egg'], topicPage(303)],
])

/** Small pictures between the modules of the home page, two in each row. */
export const TOPICS = posters(7201, [
  ['活鲜水产', '现捞现送', ['#DCEFFA', '#B5DCF2'], ['shrimp'], categoryPage('13')],
  ['烘焙下午茶', '门店现烤', ['#FCEBD5', '#F7D5A9'], ['croissant'], categoryPage('14')],
  ['速冻囤货', '晚归也有热饭', ['#E5E9FB', '#C9D2F5'], ['dumpling'], categoryPage('16')],
  ['送张礼卡', '心意说到就到', ['#FDE4E1', '#F8BFB8'], ['wrapped-gift'], '/pages/subpackages/electronic-card/index?topic_id=901'],
])

export const TRIALS = posters(7301, [
  ['新品试吃', '', ['#FFF3F1', '#FBDAD4'], ['shortcake'], ''],
  ['写测评', '', ['#FFFBEA', '#FAEDB5'], ['custard'], ''],
  ['首发尝鲜', '', ['#F1FAF0', '#D6EFD3'], ['avocado'], ''],
  ['往期好评', '', ['#F7F3FD', '#E3D8F6'], ['grapes'], ''],
])

export const [WAIST_ADVERT, POPUP_ADVERT, ICON_ADVERT] = posters(7401, [
  ['街坊都在买', '人气榜单 每周更新', ['#2E8C74', '#0B5E4A'], ['trophy', 'red-apple', 'fish'], '/pages/rank/index'],
  ['3周年店庆', '全场满减 只在本店', ['#FF7A59', '#D80C18'], ['party-popper', 'wrapped-gift', 'balloon'], topicPage(302)],
  ['店庆', '', ['#FF7A59', '#D80C18'], ['wrapped-gift'], topicPage(302)],
])

/** Banners below the code that a member shows at the till. */
export const MEMBER_ADVERTS = posters(7501, [
  ['积分当钱花', '好物兑换 每周上新', ['#F9C54E', '#E58A1F'], ['coin', 'wrapped-gift', 'strawberry'], '/pages/subpackages/credit-shop/index'],
  ['写测评得积分', '说说您的看法', ['#7FC9B4', '#2E8C74'], ['memo', 'avocado', 'bread'], '/pages/subpackages/evaluation/index'],
])

/** The store that celebrates its anniversary: its home page shows a popup and a floating picture for that. */
export const CELEBRATING_STORE = '1002'

/** Meals for different people that the home page suggests, such as for a family. */
export const SCENES_OF_EATING: [id: string, name: string, icon: string][] = [
  ['501', '一人食', 'bento-box'],
  ['502', '全家餐', 'pot-of-food'],
  ['503', '减脂餐', 'green-salad'],
  ['504', '宝宝餐', 'baby-bottle'],
]

/** A tab of the home page's recommendations. Its goods come from `departments`, or from all if the list is empty. */
export interface Tab {
  topic_category_id: string
  topic_id: string
  category_name: string
  departments: string[]
  /** The index of the ranking that is shown among the tab's goods. */
  ranking: number
}

export const TABS: Tab[] = ([
  ['为你推荐', [], 0],
  ['鲜果时令', ['水果'], 1],
  ['今日晚餐', ['蔬菜', '肉禽蛋', '海鲜水产'], 5],
  ['元气早餐', ['乳品烘焙', '米面粮油'], 3],
  ['零食酒饮', ['休闲零食', '酒水饮料'], 4],
] satisfies [string, string[], number][]).map(([category_name, departments, ranking], at) =>
  ({ topic_category_id: String(8001 + at), topic_id: String(301 + at), category_name, departments, ranking }))

export const HOT_SEARCHES = ['草莓', '五花肉', '鲜牛奶', '火锅']
