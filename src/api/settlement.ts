import type { CartFeeInfo, CartLine, ChangedGoods } from './cart-data'
import type { DeliveryType, DeliveryTypeItem } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import { toNumber } from '@/utils/numeric'
import { listOf, withLists } from '@/utils/request/answer'

/**
 * The services' proposal for one order: what the chosen lines of the cart cost, how and when they can be delivered, and
 * which discounts there are. The cart passes it on to the order page, which shows it and requests a new one with the
 * customer's choices.
 */
export interface OrderSettlement {
  goods: SettlementGoods
  store: SettlementStore
  /** The delivery address for which the prices were calculated. */
  address?: { address_id: string, address: string, house_number?: string, consignee: string, mobile: string } | null
  /** Metres between the phone and the delivery address. */
  loc_addr_distance?: number
  delivery_default: { delivery_type: DeliveryType }
  /** Today's bookable periods; empty: none is left. */
  store_period: string[]
  /** Every bookable day, the earliest first. */
  store_period_all: DeliveryPeriod[]
  deliver_time: { code: Numeric }[]
  take_info?: { consignee: string, mobile: string } | null
  take_store?: { store_name: string, store_address: string, mobile: string } | null
  /** The mobile number of the member who gets the order's points. */
  score_mobile?: string
  bag_fee_tip?: { is_show: number, img_url?: string, tip?: string } | null
  delivery_warning?: string
  lack_type_list: { lack_type: number, name: string }[]
  memo_list: { lastest: { id: Numeric, content: string }[], default: string[] }
  /** The lines that can't be ordered for the next day. */
  unable_pre_list: SettlementLine[]

  /**
   * Four lists of goods that the customer has to be told about first: the price has changed, the quantity has changed,
   * the address is out of reach, instant delivery would be quicker than the chosen parcel.
   */
  tips_goods_list?: ChangedGoods[] | null
  tips_quantity_list?: ChangedGoods[] | null
  tips_express_list?: ChangedGoods[] | null
  tips_hour_list?: ChangedGoods[] | null
}

export interface SettlementStore {
  store_id: string
  company_id?: string | null
  name: string
  alias_name?: string | null
  entity_store_id?: number | string | null
  delivery_type_list: DeliveryTypeItem[]
}

export interface SettlementGoods {
  hour: { list: SettlementLine[], total_goods_amount: Numeric }
  book_self?: SettlementGroup
  book_express_and_city?: SettlementGroup
  nationwide?: SettlementGroup & {
    delivery_time_limit_desc?: string
    deliver_fee?: Numeric
    delivery_rule_first_fee?: Numeric
    delivery_rule_free_amount?: Numeric
    delivery_note?: string
  }

  total_goods_amount: Numeric
  other_fee: { name: string, tip: string, amount: Numeric }[]
  /** The first entry is what coupons take off, the second what cards take off. */
  discount_fee: { amount: Numeric }[]
  total_amount: Numeric
  real_amount: Numeric
  discount_amount?: Numeric
  discount_promotion_amount?: Numeric
  discount_score_amount?: Numeric
  total_score_num?: Numeric
  distance?: Numeric
  weight?: Numeric
  distance_fee?: Numeric
  weight_fee?: Numeric
  time_fee?: Numeric
  delay_minute?: Numeric
  deliver_fee: DeliveryFeeInfo

  coupon_list: SettlementCoupon[]
  coupon_list_unavailable: SettlementCoupon[]
  deliver_coupon_list: SettlementCoupon[]
  deliver_coupon_unavailable: SettlementCoupon[]
  card_voucher_list: SettlementCard[]
  other_card_list: SettlementCard[]
  /** The amount that cards can pay. */
  card_calculate_total?: Numeric
  /** 1: a stored-value card is in use, 2: another card. */
  card_type?: number
  /** Whether cards can be combined with the chosen coupons. 2: no, 3: not with some of them. */
  is_coupon_card?: number
  shopping: ShoppingBagOption[]
  shopping_bag_checked?: Numeric
  /** 1: the bag is paid with points. */
  score_bag_checked?: number
  score_user?: Numeric
  /** The points that the customer would unlock by joining the member programme. */
  score_user_unvalid?: Numeric
  /** The delivery period of the paid order to which the customer is adding goods. */
  add_order_data?: { advance_time: string } | null
  /** The order is heavy: the cart shows `weight_tip` before it opens the order page. */
  is_self_delivery?: Numeric | boolean
  weight_tip?: string
}

export interface SettlementGroup {
  bill: SettlementBill[]
  total_goods_amount: Numeric
}

/** The goods that come in one package. */
export interface SettlementBill {
  list: SettlementLine[]
  delivery_type_name?: string
  supplier_id?: Numeric
  delivery_at_name?: string
  book_delivery_type?: CartLine['book_delivery_type']
}

export interface SettlementLine extends Omit<CartLine, 'is_selected'> {
  source_goods_id?: string
  /** Ordered pieces. */
  quantity: number
  real_amount?: Numeric
  total_score_num?: Numeric
  /** If set, this text is shown as the amount paid, such as "300积分". */
  is_integral?: string
  is_selected?: number
  scene?: string
  rank_id?: string
  tag_id?: string
  source_id?: Numeric
}

/** A day and its periods; "立即送出" stands for as soon as possible. */
export interface DeliveryPeriod {
  date: string
  date_time?: string
  period: string[]
}

export interface DeliveryFeeInfo extends CartFeeInfo {
  deliver_fee: Numeric
  /** If set, the customer can open an explanation of the fee. */
  delivery_plan_id?: Numeric
  /** The fee before it was reduced. */
  free_deliver_fee?: Numeric
  tip_free?: string
  discount_desc?: string
}

export interface ShoppingBagOption {
  id: Numeric
  title: string
  price: Numeric
  /** Price in points. */
  integral?: Numeric
  label?: string
}

export interface SettlementCoupon {
  coupon_id: string
  name: string
  /** 0 for a delivery coupon that pays the whole fee. */
  amount: Numeric
  /** The order value from which the coupon can be used. */
  use_amount: Numeric
  use_time: string
  /** 2: the coupon can't be combined with cards. */
  is_share_card?: number
  is_checked_has: number
  /** 4: the coupon can be combined with others of this type. */
  goods_type?: number
  reason?: string
  city?: string
}

export interface SettlementCard {
  card_no: string
  card_name?: string
  desc?: string
  expire?: string
  balance_left: Numeric
  /** 1: the whole balance has to be spent on one order. */
  once?: number
  is_checked: number
  error?: string
  card_back_image?: string
}

const readLines = (lines: SettlementLine[]) => listOf(lines).map(line => ({ ...line, cart_type: toNumber(line.cart_type) }))

function readGroup<Group extends SettlementGroup>(group?: Group) {
  return group && Array.isArray(group.bill)
    ? { ...group, total_goods_amount: group.total_goods_amount || 0, bill: group.bill.map(bill => ({ ...bill, list: readLines(bill.list) })) }
    : undefined
}

/**
 * Turns missing lists into empty ones, and types that the services write as text into numbers, so that the rest of the
 * app needn't check. Returns nothing if the answer proposes no order.
 */
export function readSettlement(answer: OrderSettlement | null): OrderSettlement | undefined {
  if (!answer?.goods)
    return undefined
  const { goods, store, delivery_default, memo_list } = answer
  return {
    ...withLists(answer, 'store_period', 'deliver_time', 'unable_pre_list'),
    store: withLists(store, 'delivery_type_list'),
    delivery_default: { ...delivery_default, delivery_type: toNumber(delivery_default?.delivery_type) },
    store_period_all: listOf(answer.store_period_all).map(day => withLists(day, 'period')),
    lack_type_list: listOf(answer.lack_type_list).map(type => ({ ...type, lack_type: toNumber(type.lack_type) })),
    memo_list: withLists(memo_list, 'lastest', 'default'),
    goods: {
      ...withLists(goods, 'other_fee', 'discount_fee', 'coupon_list', 'coupon_list_unavailable', 'deliver_coupon_list', 'deliver_coupon_unavailable', 'card_voucher_list', 'other_card_list', 'shopping'),
      hour: { total_goods_amount: goods.hour?.total_goods_amount || 0, list: readLines(goods.hour?.list) },
      book_self: readGroup(goods.book_self),
      book_express_and_city: readGroup(goods.book_express_and_city),
      nationwide: readGroup(goods.nationwide),
    },
  }
}
