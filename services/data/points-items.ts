import { randomInt } from 'node:crypto'
import { Activity, PROMOTIONS } from './promotions'

/** `PointsExchangeType` of the app. */
export enum PointsItemType {
  Goods = 1,
  Coupon = 2,
  Code = 3,
}

interface ItemNews {
  /** The lowest member level that can get the item. */
  level?: number
  isNew?: boolean
  /** 1: restocked soon, 2: no longer offered. */
  lack?: 1 | 2
  desc?: string
}

/** What the points shop offers. */
export interface PointsItem extends ItemNews {
  id: string
  type: PointsItemType
  name: string
  points: number
  /** The money to pay at the checkout in addition to the points, in yuan. */
  cash: number
  /** How many one member may have. */
  most: number
  coupon?: { type: 1 | 2, amount: number, from: number }
  /** For a code: the picture of what the customer gets for it, and the usual price of that, in yuan. */
  icon?: string
  price?: number
}

/** An entry in a member's history of exchanges: something taken for points, or given back. */
export interface Exchange extends Pick<PointsItem, 'type' | 'name' | 'points'> {
  itemId: string
  isGivenBack: boolean
  /** Unix seconds. */
  at: number
  couponId?: string
  code?: string
}

const GOODS_NEWS: Record<string, ItemNews> = {
  3101: { desc: '家里常备' },
  3103: { isNew: true },
  3105: { lack: 1 },
  3106: { level: 4, isNew: true, desc: '当季空运' },
  3107: { level: 2 },
  3108: { level: 3 },
}

const GOODS = PROMOTIONS.filter(({ activity }) => activity === Activity.Points).flatMap(({ id, offers = {} }) =>
  Object.entries(offers).map(([name, { price, pieces, points = 0 }]): PointsItem =>
    ({ id, type: PointsItemType.Goods, name, points, cash: price, most: pieces, ...GOODS_NEWS[id] })))

type CouponRow = [name: string, type: 1 | 2, amount: number, from: number, points: number, news?: ItemNews]

const COUPONS = ([
  ['满39减5元券', 1, 5, 39, 100],
  ['满99减15元券', 1, 15, 99, 280, { level: 2 }],
  ['免运费券', 2, 0, 0, 150],
  ['无门槛10元券', 1, 10, 0, 600, { level: 3 }],
  ['满59减8元券', 1, 8, 59, 160, { lack: 1 }],
] satisfies CouponRow[]).map(([name, type, amount, from, points, news]: CouponRow, at): PointsItem =>
  ({ id: String(3201 + at), type: PointsItemType.Coupon, name, points, cash: 0, most: 5, coupon: { type, amount, from }, ...news }))

type CodeRow = [name: string, icon: string, price: number, points: number, news?: ItemNews]

const CODES = ([
  ['大杯拿铁咖啡兑换码', 'hot-beverage', 32, 800],
  ['2D电影票兑换码', 'clapper-board', 45, 1200, { isNew: true, desc: '全国影院通用' }],
  ['音乐会员月卡兑换码', 'musical-note', 18, 500, { level: 3 }],
] satisfies CodeRow[]).map(([name, icon, price, points, news]: CodeRow, at): PointsItem =>
  ({ id: String(3301 + at), type: PointsItemType.Code, name, icon, price, points, cash: 0, most: 2, ...news }))

export const POINTS_ITEMS = [...GOODS, ...COUPONS, ...CODES]

export const newBrandCode = () => `HL${randomInt(10 ** 9, 10 ** 10)}`
