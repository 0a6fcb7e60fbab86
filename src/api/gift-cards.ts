import type { GoodsItem } from './goods'
import type { CardOrderListItem, ElectronicCardOrderDetail, ElectronicCardOrderLine } from './order-records'
import type { PayOrderInfo } from './payment'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { withNumbers } from '@/utils/numeric'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'
import { sceneDecode } from './common'

/** A face value in which a gift card is sold. */
export interface ElectronicCardSpec {
  goods_id: Numeric
  cart_id?: string
  face_value: Numeric
  retail_price: Numeric
  /** Pieces left. If empty, any number can be bought. */
  quantity?: Numeric | null
}

export interface ElectronicCardLabel {
  name?: string
  short_name?: string
  active_desc?: string
}

/** One gift card, as its own page shows it. */
export interface ElectronicCardGoods {
  goods_id: Numeric
  company_id: Numeric
  name: string
  desc?: string
  pic_url?: string
  pic_url_more?: string[] | null
  pic_url_share?: string
  retail_price: Numeric
  market_price?: Numeric
  /** Pieces left. If empty, any number can be bought. */
  quantity?: Numeric | null
  is_sold_online?: Numeric
  label?: ElectronicCardLabel | null
  /** Plain text or HTML. */
  explain?: { use_mode?: string, use_protocol?: string, privacy_and_security?: string } | null
  /** All face values of the card, including this goods itself. */
  specs_list?: ElectronicCardSpec[] | null
}

/** A gift card in the shop's lists, with the fields for its goods card and for the purchase popup. */
export interface ElectronicCardListGoods extends GoodsItem {
  company_id: Numeric
  label?: ElectronicCardLabel | null
  specs_list?: ElectronicCardSpec[] | null
}

export interface ElectronicCardCategory {
  topic_category_id?: Numeric
  category_name?: string
  /** A `CategoryListStyle`. */
  css_style?: Numeric
  pic_url?: string
  banner_url?: string
  list?: ElectronicCardListGoods[] | null
  /** The left and the right column, used instead of `list` under `TopicStyle.VERTICAL_WITH_CATEGORY`. */
  left_list?: ElectronicCardListGoods[] | null
  right_list?: ElectronicCardListGoods[] | null
}

export interface ElectronicCardTopic {
  topic: {
    name?: string
    /** A `TopicStyle`. */
    css_style?: Numeric
    bkg_color?: string
    font_color?: string
    top_pic_url?: string
    bottom_pic_url?: string
    video?: string
  }
  category?: ElectronicCardCategory[] | null
  categories?: ElectronicCardCategory[] | null
}

/** A gift card and the number of pieces to buy, for the cart check, the checkout and the order. */
export interface ElectronicCardCheckoutLine {
  cart_id: string
  goods_id: Numeric
  quantity: number
}

/** The answer of the cart check, with the company that sells the cards. */
export interface ElectronicCardCheckoutData {
  company_id: Numeric
  store_id?: Numeric
  virtual_goods?: {
    goods_list?: ElectronicCardOrderLine[] | null
    free_sale_list?: ElectronicCardOrderLine[] | null
    /** `is_standard`: the order is large enough for the gifts. */
    bill?: { is_standard?: boolean } | null
  }[] | null
  real_amount?: Numeric
  order_type?: Numeric
}

/** A gift card that the member has. */
export interface ElectronicCardPackItem {
  card_id: Numeric
  /** Its id among the stored-value cards. */
  bind_id: Numeric
  card_name: string
  card_bag_image: string
  pic_url: string
  pic_url_share: string
  company_id: Numeric
  /** `once`: 0 if the card can pay for several orders. `expire`: a formatted date. */
  card_voucher: { once?: Numeric, expire: string }
  expired_status: Numeric
  cancel_card_status: Numeric
  is_promotion_gift: Numeric
  send_status_btn: Numeric
}

/** A gift card that the member sent to a friend. The times are formatted texts. */
export interface ElectronicCardGiftRecord {
  card_id: Numeric
  card_name: string
  pic_url: string
  /** A `GiftStatus`. */
  gift_status: Numeric
  gift_time_format: string
  gift_limit_time_format: string
  get_nickname: string
  withdraw_status_btn: Numeric
}

/** A gift card that was sent to a friend, as the friend sees it. */
export interface ElectronicCardShareInfo {
  avatar: string
  gift_nickname: string
  blessings: string
  card_url: string
  card_name: string
  /** Why the friend can't take the card. They can if `error_msg` is empty. */
  error_data: { error_code: Numeric, error_msg: string }
}

const post = <Answer>(path: string, body: object, options?: CallOptions) => requestClient.post<Answer>(path, body, { apiService: 'card', ...options })
const write = <Answer>(path: string, body: object, options?: CallOptions) => requestClient.write<Answer>(path, body, { apiService: 'card', ...options })

/** The shop and the company that a scanned code stands for. */
export function decodeCardScene(scene: string, options?: CallOptions) {
  return sceneDecode<{ topic_id: Numeric, company_id: Numeric }>({ scene }, { apiService: 'card', ...options })
}

export function getCardTopic(body: { topic_id: string, company_id: Numeric, city: string }, options?: CallOptions) {
  return post<ElectronicCardTopic>('api/topic/index', body, options)
}

export async function getCardGoods(body: { company_id: Numeric, goods_id: string }, options?: CallOptions) {
  const goods = await post<ElectronicCardGoods | null>('api/goods/detail', body, options)
  return goods && withNumbers(goods, 'quantity', 'is_sold_online')
}

/** The rules of a company's gift cards. */
export function getElectronicCardData(company_id: string, options?: CallOptions) {
  return post<{ card_rule?: string | null }>('api/index/getcarddata', { company_id }, options)
}

interface CartCheck {
  cart_type: 'virtual_goods'
  company_id: Numeric
  is_card_order: 1
  list: ElectronicCardCheckoutLine[]
}

/** Returns what the cards cost. Rejects if they can't all be bought. */
export const checkCardCart = (body: CartCheck) => post<Omit<ElectronicCardCheckoutData, 'company_id'>>('api/cart/check', body)

interface NewCardOrder {
  company_id: Numeric
  mobile: string
  currency: number
  consignee?: string
  list: ElectronicCardCheckoutLine[]
  is_card_order: 1
  channel_id?: string
}

export const addCardOrder = (body: NewCardOrder) => write<{ order_id: Numeric }>('api/order/add', body)

export const cardNewPay = (body: { order_id: string, currency: string }) => post<PayOrderInfo>('api/order/newpay', body)

/** Resolves only if the order is paid, whatever the answer contains. */
export function cardNewPayRespond(body: { out_trade_no: string }) {
  return post<unknown>('api/order/newpayrespond/', body, { showError: false, tellLoginLost: true })
}

interface CardOrderFields { order_id: Numeric }

export const getCardOrderDetail = (body: CardOrderFields, options?: CallOptions) => post<ElectronicCardOrderDetail | null>('api/order/detail', body, options)

export const cancelCardOrder = (body: CardOrderFields, options?: CallOptions) => write<unknown>('api/order/cancel', body, options)

export const deleteCardOrder = (body: CardOrderFields) => write<unknown>('api/order/delete', body)

/** Returns the orders, which the service sends as a list or inside an object. */
export async function getCardOrderList(body: object, options?: CallOptions) {
  const answer = await post<CardOrderListItem[] | { list?: CardOrderListItem[] } | null>('api/order/lists', body, options)
  return listOf(Array.isArray(answer) ? answer : answer?.list)
}

interface PackPage { status: string, page: number, count: number, notBoundTab: number }

export function getCardPack<Row extends ElectronicCardPackItem | ElectronicCardGiftRecord>(body: PackPage, options?: CallOptions) {
  return post<Row[] | null>('api/card/list', body, options)
}

export const withdrawCardGift = (card_id: Numeric) => write<unknown>('api/card/withdraw', { card_id })

/** When the gift was sent, and until when the friend can take it, in Unix seconds. */
interface GiftTimes<Time = number> { gift_time: Time, gift_limit_time: Time }

/** Returns the token with which a friend can take the card. */
export const sendCard = (body: { card_id: string, blessings: string } & GiftTimes) => write<string>('api/card/send', body)

export function getCardGift(body: { original_uid: string, card_id: string } & GiftTimes<string>, options?: CallOptions) {
  return post<ElectronicCardShareInfo>('api/card/sharePage', body, options)
}

export const receiveCardGift = (body: { original_uid: string, send_token: string }) => write<unknown>('api/card/receive', body)
