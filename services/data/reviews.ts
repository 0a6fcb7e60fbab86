import type { Goods } from './goods'
import type { Member } from './members'
import type { Store } from './stores'

export interface Review {
  id: string
  /** Whether a goods is reviewed, rather than a store. */
  isOfGoods: boolean
  nickname: string
  uid: string
  /** Names of pictures. */
  avatar: string
  badge: string
  /** Names of pictures, or addresses of what the reviewer uploaded. */
  photos: string[]
  content: string
  isGood: boolean
  isSelected: boolean
  orders: number
  reply: string
  /** How many days ago it was written. */
  age: number
  /** Likes by invented customers. Those by members are in `likedBy`. */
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

/** Texts that fit all goods. Among the photos, "it" stands for the picture of the reviewed goods. */
const GOOD_GOODS: Words[] = [
  ['很新鲜，和图片上一样，家里人都喜欢。', ['it']],
  ['回购好几次了，品质一直稳定。\n这次还送到了门口，点赞。', ['it', 'shopping-bags'], '谢谢您一次次的信任！\\n我们会一直把好品质关。'],
  ['分量足，价格也合适，周末囤了两份。', []],
  ['包装严实，拆开来干干净净。给爸妈也买了一份，老人家说比楼下超市的好，以后就在这里买了。', ['it', 'basket', 'fork-and-knife-with-plate'], '祝您和家人每天都吃得开心！'],
  ['做了晚饭，孩子光盘了。', ['pot-of-food', 'it']],
  ['第一次买，没有失望。', []],
  ['配送快，收到的时候还是凉的。', ['it']],
]

const BAD_GOODS: Words[] = [
  ['比上次的小了一点，味道还可以。', ['it'], '感谢反馈，已经提醒产地严格分级。'],
  ['送来的时候包装有点压到了。', []],
]

const SELECTED = [0, 11, 22]

/** How many reviews each store has, by its id. Those without words have only stars. */
const COUNTS: Record<string, Count> = { 1001: [56, 25], 1002: [12, 0], 1003: [3, 2], 2001: [24, 6], 4001: [31, 0], 5001: [8, 4] }

type Count = [withWords: number, withoutWords: number]

/** The reviews of the stores and the goods: those by invented customers, and those that members add. */
export function createReviews(stores: Store[]) {
  const byId = new Map<string, Review>()
  const keep = (reviews: Review[]) => {
    reviews.forEach(review => byId.set(review.id, review))
    return reviews
  }

  const storeReviews = new Map(stores.map(({ store_id }) =>
    [store_id, keep(writeReviews(COUNTS[store_id] ?? [0, 0], { prefix: store_id, isOfGoods: false, good: GOOD, bad: BAD }))]))
  const goodsReviews = new Map<string, Review[]>()

  /** The reviews of a goods. Created at the first request, because there are many goods, and few are looked at. */
  function ofGoods({ goods_id, batchOf = goods_id, picture }: Goods) {
    const written = goodsReviews.get(batchOf)
    if (written)
      return written
    const [, icon] = picture.split(':')
    const count: Count = [45 + Number(batchOf) % 9, 6]
    const reviews = keep(writeReviews(count, { prefix: `g${batchOf}`, isOfGoods: true, good: GOOD_GOODS, bad: BAD_GOODS }))
    reviews.forEach(review => review.photos = review.photos.map(name => name === 'it' ? icon : name))
    goodsReviews.set(batchOf, reviews)
    return reviews
  }

  const ofStore = (id: unknown) => storeReviews.get(String(id)) ?? []

  /** Adds a member's own review to `reviews`, as the newest one. */
  function add(reviews: Review[], { uid, name, avatar }: Member, { isAnonymous, ...words }: NewReview) {
    const author = isAnonymous ? { nickname: '', avatar: '' } : { nickname: name, avatar }
    const [review] = keep([{ ...words, ...author, id: `m${byId.size}`, uid, badge: '', isSelected: false, orders: 1, reply: '', age: 0, likes: 0, likedBy: new Set() }])
    reviews.unshift(review)
  }

  return { byId: (id: unknown) => byId.get(String(id)), ofStore, ofGoods, add }
}

type NewReview = Pick<Review, 'isOfGoods' | 'content' | 'photos' | 'isGood'> & { isAnonymous: boolean }

interface Subject { prefix: string, isOfGoods: boolean, good: Words[], bad: Words[] }

function writeReviews([withWords, withoutWords]: Count, { prefix, isOfGoods, good, bad }: Subject) {
  return Array.from({ length: withWords + withoutWords }, (_, at): Review => {
    const isGood = at % 7 !== 5
    const words = isGood ? good[at % good.length] : bad[at % bad.length]
    const [content, photos, reply = ''] = at < withWords ? words : ['', []]
    return {
      id: `${prefix}${String(at + 1).padStart(4, '0')}`,
      isOfGoods,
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
  })
}
