import type { Store } from './stores'

export interface Review {
  id: string
  storeId: string
  nickname: string
  uid: string
  /** Names of pictures. */
  avatar: string
  badge: string
  photos: string[]
  content: string
  isGood: boolean
  isSelected: boolean
  orders: number
  reply: string
  /** How many days ago it was written. */
  age: number
  /** Likes of those who are no members of this small chain. */
  likes: number
  likedBy: Set<string>
}

const NEIGHBOURS = ['榕树下的小燕', '小满', '阿May', '陈大海', '禾岚邻居', '🍓莓莓🍓', '厨房里的老王', '周周', 'Sunny_88', '海', '郑家小厨', '七七妈妈', '慢慢走']
const ANIMALS = ['cat-face', 'panda', 'rabbit-face', 'fox', 'koala', 'penguin', 'hamster', 'tiger-face']

type Words = [content: string, photos: string[], reply?: string]

const GOOD: Words[] = [
  ['下班顺路来买菜，叶菜都是当天到的，还带着水珠。\n收银的小姑娘提醒我西兰花第二份半价，省了几块钱。', ['broccoli', 'leafy-green', 'carrot'], '谢谢您天天来光顾！\\n晚上七点后叶菜还有折扣，欢迎来挑。'],
  ['草莓很甜，小朋友一口气吃了半盒。', ['strawberry']],
  ['配送很快，二十分钟就到了，冰淇淋一点没化。', []],
  ['鱼处理得干干净净，回家直接下锅。蒸了八分钟刚刚好，家里老人说比菜市场的还鲜，以后就认这家店了。', ['fish', 'shrimp', 'crab', 'pot-of-food'], '新鲜到家是我们该做的，祝您一家吃得开心！'],
  ['店里很整洁，找不到东西店员会带着过去。', []],
  ['面包刚出炉的时候最好吃，推荐早上八点来。', ['bread', 'croissant']],
  ['水果可以先尝再买，这点很贴心。', ['red-apple', 'grapes', 'pineapple', 'watermelon', 'lemon', 'kiwi-fruit', 'peach']],
  ['自提很方便，到店报手机号就能拿走。', []],
]

const BAD: Words[] = [
  ['晚上去的时候蔬菜剩得不多了，希望多备一些。', [], '已经请店长调整晚间备货，给您添麻烦了。'],
  ['排队有点久，周末可以多开一个收银台。', ['shopping-cart']],
]

const SELECTED = [0, 11, 22]

/** Some of a store's reviews have no words, only stars. */
const COUNTS: Record<string, [withWords: number, withoutWords: number]> = { 1001: [56, 25], 1002: [12, 0], 1003: [3, 2], 2001: [24, 6], 4001: [31, 0], 5001: [8, 4] }

/** What neighbours say about the stores. */
export function createReviews(stores: Store[]) {
  const all = stores.flatMap(({ store_id }) => {
    const [withWords, withoutWords] = COUNTS[store_id] ?? [0, 0]
    return Array.from({ length: withWords + withoutWords }, (_, at) => reviewOf(store_id, at, at < withWords))
  })
  return {
    byId: (id: unknown) => all.find(review => review.id === String(id)),
    ofStore: (id: unknown) => all.filter(({ storeId }) => storeId === String(id)),
  }
}

function reviewOf(storeId: string, at: number, hasWords: boolean): Review {
  const isGood = at % 7 !== 5
  const words = isGood ? GOOD[at % GOOD.length] : BAD[at % BAD.length]
  const [content, photos, reply = ''] = hasWords ? words : ['', []]
  return {
    id: `${storeId}${String(at + 1).padStart(4, '0')}`,
    storeId,
    nickname: NEIGHBOURS[at % NEIGHBOURS.length],
    uid: `n-${at % NEIGHBOURS.length}`,
    avatar: at % 5 === 4 ? '' : ANIMALS[at % ANIMALS.length],
    badge: at % 3 === 0 ? 'gold' : '',
    photos,
    content,
    isGood,
    isSelected: SELECTED.includes(at),
    orders: at * 5 % 12,
    reply,
    age: at * 13 % 90,
    likes: at * 7 % 23,
    likedBy: new Set(),
  }
}
