import type { GoodsOpinion, RiderOpinion, StoreOpinion, TryGoodsOpinion } from '../../src/api/order-evaluation'
import { Business } from './goods'

/** An order that its customer has received. */
export interface FinishedOrder {
  order_id: string
  business_type: Business
  orderedAt: Date
  receivedAt: Date
  goods: { goods_id: string, isForTrying?: boolean }[]
  /** The store that served the order; missing if the order came by parcel. */
  store_id?: string
  /** The rider's name; missing if no rider brought the order. */
  rider?: string
}

/** Whether the chain accepts an opinion. It reviews only those about taste-test goods; all others pass at once. */
export enum ReviewStatus {
  UnderReview = '0',
  Passed = '1',
  Refused = '2',
}

/** `isWaiting`: the opinion will pass the review by itself after some minutes. Seeded ones keep their status. */
export type KeptGoodsOpinion = (GoodsOpinion | TryGoodsOpinion) & { id: string, status: ReviewStatus, reply?: string, isWaiting?: boolean }

export interface Evaluation {
  writtenAt: Date
  isAnonymous: boolean
  goods: KeptGoodsOpinion[]
  /** Missing if the customer has reviewed a store without an order. */
  order?: FinishedOrder
  store?: Omit<StoreOpinion, 'satisfaction_level'> & { store_id: string, reply?: string }
  rider?: RiderOpinion & { name: string, reply?: string }
}

const HOUR = 3_600_000
const DAY = 24 * HOUR

/** The customer of the seeded orders, and one who has taken part in many tests. */
const SEEDED_MEMBER = 'u-10001'
const TESTER = 'u-10003'

/** Keeps the evaluations that members have written, and the orders that they can still evaluate, the newest first. */
export function createEvaluations(now: Date) {
  const pending = new Map([[SEEDED_MEMBER, pendingOrders(now)], [TESTER, pendingTests(now)]])
  const written = new Map([[SEEDED_MEMBER, oldEvaluations(now)], [TESTER, oldTests(now)]])
  let lastId = 900

  function listOf<Entry>(lists: Map<string, Entry[]>, uid: string) {
    const list = lists.get(uid) ?? []
    lists.set(uid, list)
    return list
  }

  return {
    /** Lets a member evaluate an order from now on. */
    letEvaluate: (uid: string, order: FinishedOrder) => void listOf(pending, uid).unshift(order),
    pendingOf: (uid: string) => listOf(pending, uid),
    writtenBy: (uid: string) => listOf(written, uid),
    nextId: () => String(++lastId),
    add(uid: string, evaluation: Evaluation) {
      listOf(written, uid).unshift(evaluation)
      pending.set(uid, listOf(pending, uid).filter(order => order !== evaluation.order))
    },
  }
}

function orderOf(id: number, now: Date, daysAgo: number, more: Partial<FinishedOrder>): FinishedOrder {
  const orderedAt = new Date(now.getTime() - daysAgo * DAY - 2 * HOUR)
  return {
    order_id: `2025${id}`,
    business_type: Business.Instant,
    orderedAt,
    receivedAt: new Date(orderedAt.getTime() + HOUR / 2),
    goods: [],
    store_id: '1001',
    ...more,
  }
}

function pendingOrders(now: Date) {
  return [
    orderOf(1203, now, 0, { goods: [{ goods_id: '101011' }, { goods_id: '121011' }], rider: '张师傅' }),
    orderOf(1202, now, 2, { goods: [{ goods_id: '161021', isForTrying: true }, { goods_id: '141031' }] }),
    orderOf(1201, now, 5, {}),
  ]
}

/** Returns two orders of taste-test goods: one to evaluate, and one for which the time to do so is over. */
function pendingTests(now: Date) {
  return [
    orderOf(1301, now, 5, { goods: [{ goods_id: '162021', isForTrying: true }] }),
    orderOf(1302, now, 9, { goods: [{ goods_id: '161031', isForTrying: true }] }),
  ]
}

function dayAfter(order: FinishedOrder, opinions: Omit<Evaluation, 'order' | 'writtenAt' | 'isAnonymous'>): Evaluation {
  return { ...opinions, order, isAnonymous: false, writtenAt: new Date(order.receivedAt.getTime() + DAY) }
}

function trying(id: string, goods_id: string, status: ReviewStatus, reply = ''): KeptGoodsOpinion {
  return {
    id,
    goods_id,
    status,
    reply,
    is_try_activity_goods: 1,
    content: '皮薄馅足，煮的时候没有破。孩子觉得稍微有点咸，蘸醋刚好，早餐来一碗很方便。',
    pic_url: [],
    pre_evaluation: [
      { primary_evaluation: '口味', star_num: 4, sub_evaluation: [{ name: '咸淡', star_num: 3 }, { name: '新鲜', star_num: 5 }] },
      { primary_evaluation: '用途', star_num: 5, sub_evaluation: [{ name: '适合谁吃', sub_evaluation: ['老人', '孩子'] }, { name: '价格', sub_evaluation: ['合适'] }] },
    ],
  }
}

/** Returns more evaluated taste tests than fit on one page. */
function oldTests(now: Date) {
  const { UnderReview, Passed, Refused } = ReviewStatus
  const tests: [goodsId: string, status: ReviewStatus, reply?: string][] = [
    ['161021', UnderReview],
    ['161041', Refused, '图片和文字不是这款商品，期待您的下一次测评。'],
    ['163061', Passed, '谢谢您的建议！\\n下一批会再脆一点。'],
    ...['141031', '181021', '172021', '101011', '121011', '161061', '151011', '152011', '153011', '154011', '164021'].map((id): [string, ReviewStatus] => [id, Passed]),
  ]
  return tests.map(([goodsId, status, reply], at) => dayAfter(orderOf(1290 - at, now, 3 + at * 5, {}), { goods: [trying(String(820 + at), goodsId, status, reply)] }))
}

function oldEvaluations(now: Date): Evaluation[] {
  const regular = (goods_id: string, star_num: number, content: string, pre_evaluation: string[], reply = ''): KeptGoodsOpinion =>
    ({ id: `8${goods_id}`, goods_id, status: ReviewStatus.Passed, reply, is_try_activity_goods: 0, star_num, content, pic_url: [], pre_evaluation })

  return [
    dayAfter(orderOf(1107, now, 4, {}), { goods: [trying('801', '161021', ReviewStatus.UnderReview)] }),
    dayAfter(orderOf(1106, now, 7, { rider: '李师傅' }), {
      goods: [regular('111011', 5, '很脆很甜，个头也匀称。', ['新鲜', '回购'], '谢谢喜欢！\\n这周还有新到的秋月梨。')],
      store: { store_id: '1001', star_num: 5, content: '打包很仔细。', pic_url: [], pre_evaluation: ['态度好'] },
      rider: { name: '李师傅', satisfaction_level: '1', content: '', pre_evaluation: ['准时送达'] },
    }),
    dayAfter(orderOf(1105, now, 12, {}), {
      goods: [trying('802', '141031', ReviewStatus.Passed, '您的建议已经转给了研发的同事。'), trying('803', '181021', ReviewStatus.Refused)],
    }),
    ...Array.from({ length: 12 }, (_, at) => dayAfter(orderOf(1000 - at, now, 20 + at * 6, {}), {
      goods: [regular(at % 2 ? '151011' : '141012', 4 + at % 2, at % 3 ? '' : '一直在买，没有失望过。', [])],
    })),
  ]
}
