import type { Goods } from './goods'
import type { Poster } from './home'
import { CategoryListStyle, TopicStyle } from '../../src/constants/topic'
import { Business } from './goods'

/** One category of a topic, with the goods that it sells. */
export interface TopicPart {
  name: string
  layout: CategoryListStyle
  goods: Goods[]
  /** A wide picture that opens another page. */
  banner?: Poster
}

export interface Topic {
  id: string
  style: TopicStyle
  /** The picture at the top of the page. Its name is also the topic's name. */
  head: Omit<Poster, 'id' | 'path'>
  /** The background colour of the page. */
  colour: string
  parts: TopicPart[]
  adverts?: Poster[]
  hasFilm?: boolean
  /** The coupon that customers get by a tap on its picture: `amount` off for orders of at least `from`, in yuan. */
  coupon?: [amount: number, from: number]
  business?: Business
  /** The topic has no picture for sharing: its card in WeChat shows a screenshot of the page. */
  hasNoSharePicture?: boolean
}

type PartRow = [name: string, layout: CategoryListStyle, shelves: string[], banner?: Poster]
type TopicRow = Omit<Topic, 'parts'> & { parts: PartRow[] }

const { DEFAULT, HORIZONTAL, VERTICAL_TWO_COLUMNS, VERTICAL_THREE_COLUMNS, VERTICAL_TWO_ROWS } = CategoryListStyle

const ROWS: TopicRow[] = [
  {
    id: '301',
    style: TopicStyle.WITH_CATEGORY,
    head: { name: '今晚吃火锅', desc: '牛羊肉卷 鲜菌时蔬 一次配齐', colours: ['#F6A15B', '#D4502F'], icons: ['pot-of-food', 'bacon', 'brown-mushroom'] },
    colour: '#E0693C',
    coupon: [10, 88],
    adverts: [
      { id: '7601', name: '早餐', desc: '', colours: ['#FFF3D6', '#FBD98B'], icons: ['bread'], path: '/pages/subpackages/special-topic/index?topic_id=303' },
      { id: '7602', name: '鲜果', desc: '', colours: ['#FFE3E0', '#F9B5AE'], icons: ['strawberry'], path: '/pages/subpackages/special-topic/index?scene=DECODE_TOPIC' },
      { id: '7603', name: '榜单', desc: '', colours: ['#E2F4EC', '#A9DCC5'], icons: ['trophy'], path: '/pages/rank/index' },
      { id: '7604', name: '全国送', desc: '', colours: ['#E5E9FB', '#B7C4F1'], icons: ['package'], path: '/pages/subpackages/special-topic/index?topic_id=304' },
    ],
    parts: [
      ['肉卷丸滑', VERTICAL_TWO_COLUMNS, ['牛羊肉', '猪肉'], { id: '7611', name: '蘸料怎么调', desc: '沙茶、蒜泥、香油，一碟封神', colours: ['#FFB37A', '#D4502F'], icons: ['hot-pepper', 'garlic', 'onion'], path: '/pages/rank/index' }],
      ['鲜活海鲜', VERTICAL_TWO_ROWS, ['鱼类', '虾蟹贝']],
      ['时蔬菌菇', VERTICAL_THREE_COLUMNS, ['叶菜', '菌菇']],
      ['喝点什么', HORIZONTAL, ['牛奶酸奶']],
    ],
  },
  {
    id: '302',
    style: TopicStyle.HORIZONTAL_WITH_CATEGORY,
    head: { name: '3周年店庆', desc: '全场满减 只在本店', colours: ['#FF7A59', '#D80C18'], icons: ['party-popper', 'wrapped-gift', 'balloon'] },
    colour: '#DE2B2B',
    hasNoSharePicture: true,
    parts: [
      ['店庆爆款', DEFAULT, ['苹果梨', '柑橘']],
      ['肉蛋加餐', DEFAULT, ['蛋品', '禽肉']],
    ],
  },
  {
    id: '303',
    style: TopicStyle.VERTICAL_WITH_CATEGORY,
    head: { name: '早餐10分钟', desc: '牛奶面包鸡蛋 睡醒就送到', colours: ['#7FC9B4', '#2E8C74'], icons: ['glass-of-milk', 'bread', 'egg'] },
    colour: '#2E8C74',
    hasFilm: true,
    parts: [
      ['牛奶酸奶', VERTICAL_TWO_COLUMNS, ['牛奶酸奶']],
      ['面包蛋糕', VERTICAL_THREE_COLUMNS, ['面包蛋糕']],
      ['黄油奶酪', VERTICAL_TWO_ROWS, ['黄油奶酪', '蛋品']],
    ],
  },
  {
    id: '304',
    style: TopicStyle.HELAN_LOVE_SPECIAL,
    head: { name: '好物全国送', desc: '把家乡味寄给远方的人', colours: ['#8FA6EE', '#4059B5'], icons: ['package', 'teacup-without-handle', 'cookie'] },
    colour: '#4C66C4',
    business: Business.Nationwide,
    parts: [['闽南好味道', VERTICAL_TWO_COLUMNS, []]],
  },
  {
    id: '305',
    style: TopicStyle.HELAN_LOVE_SPECIAL,
    head: { name: '冬日鲜果', desc: '脐橙草莓 产地直发', colours: ['#F9C54E', '#EE8A2E'], icons: ['tangerine', 'strawberry', 'lemon'] },
    colour: '#F0A03C',
    parts: [
      ['莓果葡萄', VERTICAL_TWO_COLUMNS, ['莓果葡萄']],
      ['柑橘', VERTICAL_THREE_COLUMNS, ['柑橘', '热带水果']],
    ],
  },
  {
    id: '1',
    style: TopicStyle.VERTICAL_WITH_CATEGORY,
    head: { name: '新店来啦', desc: '开业三天 进店有礼', colours: ['#FF9A6B', '#E2412C'], icons: ['convenience-store', 'confetti-ball', 'balloon'] },
    colour: '#E9573D',
    parts: [['开业尝鲜', VERTICAL_TWO_COLUMNS, ['面包蛋糕', '瓜桃']]],
  },
  {
    id: '1384',
    style: TopicStyle.HELAN_LOVE_SPECIAL,
    head: { name: '惠警专区', desc: '致敬城市守护者', colours: ['#6FA3E0', '#1F4E8C'], icons: ['police-officer', 'shield', 'star'] },
    colour: '#2F62A5',
    parts: [['专属优惠', VERTICAL_TWO_COLUMNS, ['禽肉', '根茎']]],
  },
]

export function createTopics(goods: Goods[]) {
  const all = ROWS.map(({ parts, ...topic }): Topic => ({
    ...topic,
    parts: parts.map(([name, layout, shelves, banner]) => ({
      name,
      layout,
      banner,
      goods: goods.filter(one => topic.business ? one.business === topic.business : shelves.includes(one.category_name)),
    })),
  }))
  return {
    all,
    byId: (id: unknown) => all.find(topic => topic.id === String(id)),
    /** An advert or a category's banner. */
    posterById: (id: string) => all.flatMap(({ adverts = [], parts }) => [...adverts, ...parts.flatMap(({ banner = [] }) => banner)]).find(poster => poster.id === id),
  }
}
