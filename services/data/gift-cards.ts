import type { CardOrder } from './card-orders'
import type { Member } from './members'
import { OrderStatus } from '../../src/constants/order'
import { cardOrderStatus } from './card-orders'
import { sum } from './money'

/** A gift card with one of its face values, as the shop sells it. */
export interface GiftCardGoods {
  goods_id: string
  company_id: string
  /** Shared by all face values of a card. */
  series: string
  name: string
  /** Yuan. */
  face: number
  price: number
  market?: number
  /** How many cards there were at the start; if missing, they never sell out. */
  stock?: number
  isOffShelf?: boolean
  label?: { name: string, short_name: string, active_desc: string }
  /** Pays for several orders, until it is empty. */
  isForManyOrders: boolean
}

const OWN_COMPANY = '1000001'
const PARTNER_COMPANY = '1000005'

const GIFT_LABEL = { name: '满500赠10', short_name: '满赠', active_desc: '满500元赠10元礼卡一张' }

type Row = [face: number, more?: Partial<GiftCardGoods>]

function series(first: number, name: string, rows: Row[], common: Partial<GiftCardGoods> = {}): GiftCardGoods[] {
  return rows.map(([face, more], at) => ({
    goods_id: String(first + at),
    company_id: OWN_COMPANY,
    series: String(first),
    name: `${name} ${face}元`,
    face,
    price: face,
    isForManyOrders: true,
    ...common,
    ...more,
  }))
}

/** The card that comes free with a large order. */
export const BONUS_CARD = '8899'
/** The order value from which the bonus card is added, in yuan. */
export const BONUS_FROM = 500

export const GIFT_CARDS: GiftCardGoods[] = [
  ...series(8801, '禾岚电子礼卡', [[100, { label: GIFT_LABEL }], [200], [500, { price: 495, market: 500 }], [50, { stock: 0 }], [1000, { stock: 2 }]]),
  ...series(8811, '生日快乐礼卡', [[66], [99.9, { price: 99.9 }], [188]], { label: GIFT_LABEL }),
  ...series(8821, '中秋团圆礼卡', [[300, { isOffShelf: true }]]),
  ...series(8822, '早餐单次卡', [[19.9, { stock: 30 }]], { isForManyOrders: false }),
  ...series(8823, '新春限定礼卡', [[888, { stock: 0 }]]),
  ...series(8824, '妈妈辛苦了礼卡', [[200]]),
  ...series(8825, '谢谢老师礼卡', [[100]]),
  ...series(8826, '新婚快乐礼卡', [[520]]),
  ...series(8827, '乔迁之喜礼卡', [[300]]),
  ...series(8841, '优选合作礼卡', [[100], [300]], { company_id: PARTNER_COMPANY }),
  ...series(Number(BONUS_CARD), '赠礼小卡', [[10]], { isForManyOrders: false }),
]

export const giftCardById = (id: unknown) => GIFT_CARDS.find(({ goods_id }) => goods_id === String(id))

/**
 * The pages of the gift-card shop, by `topic_id`. Each sells one company's cards, in blocks for different occasions.
 * `style` is a `TopicStyle`, and `layout` a `CategoryListStyle`.
 */
export const CARD_SHOPS: Record<string, { name: string, style: string, company_id: string, video?: string, blocks: [name: string, layout: string, goods: string[]][] }> = {
  901: { name: '禾岚礼卡', style: '2', company_id: OWN_COMPANY, blocks: [
    ['人气礼卡', '', ['8801', '8811', '8824', '8823', '8821']],
    ['节日心意', '413', ['8824', '8825', '8826', '8827', '8811']],
    ['一日三餐', '411', ['8822', '8801']],
    ['送给谁都好', '422', ['8801', '8811', '8822', '8824', '8825', '8826', '8827', '8823']],
  ] },
  902: { name: '把新鲜送给朋友', style: '4', company_id: OWN_COMPANY, video: 'xcx/goods-page/dish.mp4', blocks: [['送朋友', '0', ['8811', '8825']], ['送家人', '412', ['8824', '8801']]] },
  903: { name: '年货礼卡', style: '3', company_id: OWN_COMPANY, blocks: [['', '', ['8801', '8823']]] },
  904: { name: '', style: '1', company_id: PARTNER_COMPANY, blocks: [['合作礼卡', '0', ['8841']], ['更多面值', '413', ['8842']]] },
}

export const CARD_SCENES: Record<string, { topic_id: string, company_id: string }> = {
  CARDS_PARTNER: { topic_id: '904', company_id: PARTNER_COMPANY },
}

/** The rules for the gift cards of each company: one as HTML, the other as plain text. */
export const CARD_RULES: Record<string, string> = {
  [OWN_COMPANY]: '<h3>一、购卡</h3><p>电子礼卡售出后即存入您的礼卡卡包，可自用，也可赠送给微信好友。</p><h3>二、使用</h3><p>礼卡可在禾岚食品各门店及线上使用，不记名、不挂失、不兑现。</p><h3>三、赠送</h3><p>好友须在24小时内领取，逾期未领取的礼卡退回您的卡包。</p><h3>四、退卡</h3><p>未使用的礼卡可在购买后30天内申请退卡。请勿向陌生人购买礼卡，谨防诈骗。</p>',
  [PARTNER_COMPANY]: '合作礼卡由禾岚优选发行。\n仅限线上使用，售出后不退不换。',
}

/** Returns how many cards are left, or nothing if they never sell out. Unpaid orders count until they are cancelled. */
export function piecesLeft({ goods_id, stock }: GiftCardGoods, members: Member[], now: Date) {
  if (stock === undefined)
    return undefined
  const isHeld = (order: CardOrder) => cardOrderStatus(order, now) !== OrderStatus.ORDER_CANCELED
  const held = members.flatMap(({ cardOrders }) => cardOrders).filter(isHeld).flatMap(({ goods }) => goods).filter(line => line.goods_id === goods_id)
  return Math.max(0, stock - sum(held, ({ num }) => num))
}
