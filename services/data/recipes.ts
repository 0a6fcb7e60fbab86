/** The ways to cook a dish, with condiments and steps. "A" stands for the dish's first food, "B" for all others. */
const METHODS = {
  炒: {
    condiments: ['压榨花生油', '海盐', '零添加生抽'],
    steps: [['kitchen-knife', 'A和B洗净，沥干水分，切成一口大小。'], ['cooking', '热锅冷油，先下A翻炒到八分熟，盛出备用。'], ['fire', '锅里留底油，下B炒出香味，倒回A。\n大火翻匀，半分钟就好。'], ['fork-and-knife-with-plate', '加盐和少许生抽调味，趁热上桌。']],
  },
  烧: {
    condiments: ['压榨花生油', '零添加生抽', '香醋'],
    steps: [['kitchen-knife', 'A洗净，用厨房纸吸干；B切好备用。'], ['cooking', '热锅下油，放入A，两面煎到金黄。'], ['pot-of-food', '加入B、两勺生抽、一勺香醋和没过食材的热水。\n大火烧开，转小火慢慢焖。'], ['fork-and-knife-with-plate', '汤汁收到浓稠，出锅。']],
  },
  煮: {
    condiments: ['海盐'],
    steps: [['kitchen-knife', 'A洗净，冷水下锅焯一分钟，捞出冲净。'], ['pot-of-food', 'A和B一起放进锅里，加足热水，大火烧开后撇去浮沫。'], ['timer-clock', '转小火，盖上盖子慢慢煮，中途不用加水。'], ['bowl-with-spoon', '出锅前加盐，尝一口再决定要不要再加。']],
  },
  拌: {
    condiments: ['香醋', '零添加生抽', '特级初榨橄榄油'],
    steps: [['kitchen-knife', 'A洗净沥干，切好放进大碗；B切碎。'], ['green-salad', '淋上醋、生抽和橄榄油，撒上B，拌匀即可。']],
  },
  冲: { condiments: [], steps: [['kitchen-knife', 'A切好，放进杯子或盘子里。'], ['bowl-with-spoon', '加上B，趁新鲜吃。']] },
} satisfies Record<string, { condiments: string[], steps: [picture: string, remark: string][] }>

/**
 * Follows the keys of `METHODS`, because `satisfies` checks the table without widening its keys to
 * `string`. A method that is misspelt in `ROWS` or `madeBy` therefore fails the type check.
 */
type Method = keyof typeof METHODS

interface Extras {
  /** A short label before the dish's name. */
  tag?: string
  /**
   * Puts the dish among `KEPT_RECIPES`, whatever its tag.
   */
  hasFilm?: boolean
  /**
   * Replaces the method's condiments as a whole, so the list has to name everything the dish
   * needs.
   */
  condiments?: string[]
}

/**
 * The order of `goods` matters: the first food takes the place of "A" in the steps, and the rest
 * are joined for "B".
 */
type Row = [name: string, method: Method, goods: string[], minutes: number, picture: string, extras?: Extras]

/**
 * Ids come from the position here, so a new dish belongs at the end: one inserted earlier would
 * shift the ids of all dishes after it. The first three rows are also the plan for today and the
 * next two days.
 */
const ROWS: Row[] = [
  ['番茄炒蛋', '炒', ['沙瓤西红柿', '谷物鲜鸡蛋', '小葱'], 10, 'tomato', { tag: '家常', hasFilm: true }],
  ['葱烧大黄鱼', '烧', ['东海大黄鱼', '小葱', '生姜'], 25, 'fish', { tag: '宴客' }],
  ['红烧排骨', '烧', ['精品排骨', '生姜', '小葱'], 50, 'meat-on-bone', { hasFilm: true }],
  ['蒜蓉西兰花', '炒', ['西兰花', '大蒜'], 8, 'broccoli'],
  ['芝麻菜草莓沙拉', '拌', ['即食沙拉菜', '红颜草莓', '原制奶酪片'], 5, 'green-salad', { tag: '轻食' }],
  ['排骨玉米汤', '煮', ['精品排骨', '甜玉米', '胡萝卜', '小葱'], 90, 'pot-of-food'],
  ['厚切吐司配黄油', '冲', ['北海道吐司', '动物黄油'], 5, 'bread'],
  ['小炒黑猪肉', '炒', ['黑猪五花肉', '青椒', '大蒜', '小葱'], 15, 'bacon'],
  ['香菇滑鸡', '烧', ['三黄鸡', '鲜香菇', '生姜', '小葱'], 35, 'poultry-leg'],
  ['土豆烧牛腱', '烧', ['黄牛腱子', '黄心土豆', '胡萝卜', '小葱'], 100, 'cut-of-meat'],
  ['白灼基围虾', '煮', ['鲜活基围虾', '生姜', '小葱'], 10, 'shrimp', { tag: '宴客' }],
  ['花蛤豆腐汤', '煮', ['花蛤', '火锅豆腐', '小葱'], 20, 'oyster'],
  ['咖喱鸡腿饭', '烧', ['鸡大腿', '黄心土豆', '胡萝卜', '黄皮洋葱'], 40, 'curry-rice', { condiments: ['咖喱块', '海盐'] }],
  ['爽口拍黄瓜', '拌', ['水果黄瓜', '大蒜', '小葱'], 5, 'cucumber'],
  ['韭菜炒蛋', '炒', ['韭菜', '谷物鲜鸡蛋'], 8, 'egg'],
  ['闽南姜母鸭', '烧', ['番鸭', '生姜', '大蒜'], 90, 'duck', { tag: '冬日进补' }],
  ['番茄肉酱意面', '炒', ['意大利面', '沙瓤西红柿', '猪肉馅', '黄皮洋葱'], 30, 'spaghetti'],
  ['鲜虾小馄饨', '煮', ['虾仁馄饨', '鲜活基围虾', '小葱'], 12, 'steaming-bowl'],
  ['葱油手抓饼卷蛋', '炒', ['葱油手抓饼', '谷物鲜鸡蛋', '奶油生菜'], 8, 'flatbread'],
  ['蓝莓酸奶杯', '冲', ['云南蓝莓', '原味酸奶', '即食燕麦片'], 3, 'blueberries', { tag: '轻食' }],
  ['香蕉牛奶燕麦', '冲', ['高山香蕉', '每日鲜牛奶', '即食燕麦片'], 5, 'banana'],
  // The chain does not sell rock sugar: the app gets only its name.
  ['冰糖炖雪梨', '煮', ['秋月梨', '冰糖'], 45, 'pear', { condiments: ['洋槐蜂蜜'] }],
]

export type Dish = ReturnType<typeof createDish>

/**
 * `method` has to be unpacked before the last element, since the default for `condiments` reads
 * it. The `= {}` covers rows without extras.
 */
function createDish([name, method, goods, minutes, picture, { condiments = METHODS[method].condiments, ...extras } = {}]: Row, at: number) {
  const [first, ...others] = goods
  // Every capital A or B in a remark is replaced, so the texts can't use these letters for
  // anything else. For 葱烧大黄鱼, A becomes 东海大黄鱼 and B becomes 小葱、生姜.
  const tell = (text: string) => text.replaceAll('A', first).replaceAll('B', others.join('、'))
  // The limits of `difficulty` belong to the easier level: 20 minutes is still 简单, 25 is 中等, and
  // only more than 60 is 费时.
  return {
    id: `R${String(at + 1).padStart(2, '0')}`,
    name,
    method,
    /** The names of the foods, without their sizes. */
    goods,
    condiments,
    minutes,
    difficulty: minutes > 60 ? '费时' : minutes > 20 ? '中等' : '简单',
    picture,
    steps: METHODS[method].steps.map(([picture, remark]) => ({ picture, remark: tell(remark) })),
    ...extras,
  }
}

export const RECIPES = ROWS.map(createDish)

interface Category {
  id: number
  name: string
  picture: string
  /**
   * Tested for each category on its own, so a dish can be in several: 葱烧大黄鱼 fits 12, 23 and 32.
   */
  has: (dish: Dish) => boolean
}

const madeBy = (...methods: Method[]) => ({ method }: Dish) => methods.includes(method)
/**
 * Matches parts of the foods' names, not the dish's name or its condiments. '鸡' finds 鸡大腿 but also
 * 谷物鲜鸡蛋, which is how egg dishes get into 鸡鸭蛋.
 */
const madeOf = (...foods: string[]) => ({ goods }: Dish) => goods.some(one => foods.some(food => one.includes(food)))

/** The categories of recipes, in two levels. The last one is still empty. */
export const RECIPE_CATEGORIES: { id: number, name: string, picture: string, children: Category[] }[] = [
  { id: 1, name: '菜式', picture: 'cooking', children: [
    { id: 11, name: '快手小炒', picture: 'cooking', has: madeBy('炒') },
    { id: 12, name: '焖烧炖', picture: 'shallow-pan-of-food', has: madeBy('烧') },
    { id: 13, name: '汤羹', picture: 'pot-of-food', has: madeBy('煮') },
    { id: 14, name: '凉拌轻食', picture: 'green-salad', has: madeBy('拌') },
  ] },
  { id: 2, name: '食材', picture: 'leafy-green', children: [
    { id: 21, name: '猪牛肉', picture: 'cut-of-meat', has: madeOf('猪', '牛腱', '排骨') },
    { id: 22, name: '鸡鸭蛋', picture: 'poultry-leg', has: madeOf('鸡', '鸭') },
    { id: 23, name: '鱼虾贝', picture: 'shrimp', has: madeOf('鱼', '虾', '花蛤') },
    { id: 24, name: '时蔬', picture: 'broccoli', has: madeOf('西兰花', '黄瓜', '韭菜', '土豆') },
  ] },
  { id: 3, name: '场合', picture: 'fork-and-knife-with-plate', children: [
    { id: 31, name: '十分钟早餐', picture: 'bread', has: ({ minutes }) => minutes <= 8 },
    { id: 32, name: '宴客', picture: 'party-popper', has: ({ tag }) => tag === '宴客' },
    { id: 33, name: '宝宝辅食', picture: 'baby-bottle', has: () => false },
  ] },
  { id: 5, name: '节气', picture: 'herb', children: [] },
]

/** The category of the dishes that the kitchen recommends to keep. No category above has this id. */
export const KEPT_CATEGORY = 4
/**
 * Keeps the order of `RECIPES`: R01 and R03 for their films, R02 and R11 for the tag.
 */
export const KEPT_RECIPES = RECIPES.filter(({ hasFilm, tag }) => hasFilm || tag === '宴客')

const DAY = 86_400_000
/** For how many days after today the kitchen has planned a dish. */
const PLANNED_DAYS = 2

/** The dish of a day ("yyyy-MM-dd"), if one is planned. Today's dish is always the first recipe. */
export function planOf(day: string, today: string) {
  // Both dates are parsed as midnight UTC, so the difference is a whole number of days, without
  // shifts by daylight saving time. It is negative for past days.
  const fromToday = (Date.parse(day) - Date.parse(today)) / DAY
  // A date that can't be parsed gives `NaN`, which is no integer either. Only the future is
  // limited; past days always have a dish.
  if (!Number.isInteger(fromToday) || fromToday > PLANNED_DAYS)
    return undefined
  // The remainder keeps its sign, and `at` counts negative positions from the end. With 22
  // recipes, yesterday (-1) gets R22, and 23 days ago also becomes -1. Without the remainder,
  // `at(-23)` would find nothing.
  return RECIPES.at(fromToday % RECIPES.length)
}
