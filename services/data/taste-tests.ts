import type { Chain } from './chain'
import type { FinishedOrder, KeptGoodsOpinion } from './evaluations'
import type { Member } from './members'
import type { Offer } from './promotions'
import { moveMoney, newCard } from './cards'
import { LineType } from './carts'
import { ReviewStatus } from './evaluations'
import { sum, toCents } from './money'

/** A goods that customers buy for less to say what they think of it; the price then comes back to their balance. */
export interface TestOffer extends Offer {
  portions: number
  /** Days until the test is over. */
  endsIn: number
  /** The level of who may take part; none: every customer. */
  level?: number
  /** Still to begin. */
  isAhead?: boolean
}

const usual = (price: number, more: Partial<TestOffer> = {}): TestOffer => ({ price, pieces: 2, portions: 60, endsIn: 6, ...more })

export const TEST_OFFERS: Record<string, TestOffer> = {
  '青虾滑 150g': usual(9.9, { portions: 38 }),
  '鲜肉小笼包 12个': usual(6.9, { portions: 38 }),
  '精品排骨 800g': usual(39.9, { portions: 12, endsIn: 2 }),
  '奶黄流心包 6个': usual(7.9, { level: 1 }),
  '盐酥鸡 500g': usual(11.9, { level: 4, portions: 20 }),
  '葱油手抓饼 10片': usual(8.9, { portions: 0 }),
  '黑芝麻汤圆 400g': usual(6.5, { isAhead: true }),
  '手打鱼丸 400g': usual(9.9),
  '玉米猪肉水饺 500g': usual(9.9, { pieces: 1 }),
  '炸春卷 300g': usual(7.9),
  '燕麦奶 1L': usual(9.9, { endsIn: 12 }),
  '雪花酥 200g': usual(9.9, { endsIn: 12 }),
  '绿豆糕 10块': usual(8.9, { endsIn: 12 }),
  '无糖希腊酸奶 150g': usual(4.9, { endsIn: 12 }),
}

/** What nobody has bought yet. */
export function portionsLeft({ portions }: TestOffer, goodsId: string, { members }: Chain) {
  const orders = members.all.flatMap(({ orders }) => orders.filter(({ canceled }) => !canceled))
  const bought = orders.flatMap(({ lines }) => lines).filter(({ goods_id, type }) => goods_id === goodsId && type === LineType.Test)
  return Math.max(portions - sum(bought, ({ num }) => num), 0)
}

const DAY = 86_400_000
const TIME_TO_WRITE = 7 * DAY
/** From the customer's words to the money for them. */
const TIME_TO_READ = 600_000

export const deadlineOf = ({ receivedAt }: FinishedOrder) => receivedAt.getTime() + TIME_TO_WRITE

/** In yuan. */
export function returnOf(goodsId: string, { goods }: Chain) {
  const found = goods.byId(goodsId)
  return found ? TEST_OFFERS[found.name]?.price ?? found.retail : 0
}

/** Pays for the opinions that have been read by now. */
export function keepTestsUp(chain: Chain) {
  const now = chain.clock.now().getTime()
  for (const member of chain.members.all) {
    for (const { writtenAt, goods } of chain.evaluations.writtenBy(member.uid)) {
      if (writtenAt.getTime() + TIME_TO_READ <= now)
        goods.filter(({ isWaiting }) => isWaiting).forEach(opinion => accept(opinion, member, chain))
    }
  }
}

function accept(opinion: KeptGoodsOpinion, { balances }: Member, chain: Chain) {
  opinion.status = ReviewStatus.Passed
  opinion.isWaiting = false
  if (!balances.length)
    balances.push(newCard({ card_no: '9901000000037', name: '禾岚余额', balance: 0, expire: '2029-12-31' }))
  moveMoney(balances[0], toCents(returnOf(opinion.goods_id, chain)), '试吃金', Math.floor(chain.clock.now().getTime() / 1000))
}
