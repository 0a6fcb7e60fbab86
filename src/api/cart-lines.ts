import type { CartAnswer, CartCheckItem, CartData, CartSelectAnswer } from './cart-data'
import type { OrderSettlement } from './settlement'
import type { DeliveryType } from '@/constants/delivery'
import type { BusinessType, CartType } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'
import { readSettlement } from './settlement'

/** Who asks, from where, and what the lines are to be delivered with. */
export interface CartRequestContext {
  store_id: string
  delivery_type: DeliveryType
  latitude: number
  longitude: number
  /** Empty: no saved address. */
  address_id: string
  /** The paid order that is being appended to. */
  add_order_id?: string
  delivery_type_ids: number[]
  location_district: string
}

interface LineFields {
  cart_id: string
  goods_id: string
  h6_uuid?: Numeric
  try_activity_id: string
  business_type?: BusinessType
}

interface IncreaseBody extends CartRequestContext, LineFields {
  type: CartType
  bill_id: Numeric
  property_value_id_list: (number | string)[]
}

/** A goods page knows no line, and tells less than the cart. */
interface UpdateBody extends Omit<CartRequestContext, 'location_district'>, LineFields {
  quantity: number
  is_cart?: 1
  location_district?: string
  property_value_id_list?: (number | string)[]
}

interface LoadBody {
  address_id: string
  city: string
  delivery_type: DeliveryType
  latitude: number
  longitude: number
  store_id: string
  has_half_day: 0 | 1
  add_order_id: string
  location_district: string
  selected: 'address' | ''
}

interface DeliverAtBody extends CartRequestContext {
  is_in_cart: 0 | 1
  cart_id: string
  delivery_date: string
  delivery_period: string
  city: string
}

export interface CheckBody extends Omit<CartRequestContext, 'delivery_type_ids'> {
  list: CartCheckItem[]
  is_deliverable: boolean | 0
  locate_latitude: number
  locate_longitude: number
  member_id: number
  member_mobile: string
  confirm_cart_id: string
  is_bind_third: 0 | 1
  city: string
  nationwide_confirm: 0 | 1
  /** A booked period; empty: as soon as possible. */
  advance_time?: string
  is_nextday_advance?: 0 | 1
}

const post = <Answer>(path: string, body: object) => requestClient.post<Answer>(path, body)

/** A refusal may be a question to the customer: the cart itself tells it. */
const OWN_WORDS = { showError: false, tellNoAnswer: true }

export const loadCart = (body: LoadBody) => requestClient.post<CartAnswer>('apiv1/cart/index', body, OWN_WORDS)

// Each of these answers with the whole new cart.
export const increaseLine = (body: IncreaseBody) => post<CartData>('apiv1/cart/increase', body)
export const exchangeLine = (body: object) => post<CartData>('apiv1/cart/exchangegoods', body)
export const updateCartGoods = (body: UpdateBody) => post<CartData>('apiv1/cart/update', body)
export const decreaseLine = (body: CartRequestContext & LineFields & { is_cart: 1 }) => post<CartData>('apiv1/cart/decrease', body)
export const setLineDelivery = (body: DeliverAtBody) => post<CartData>('apiv1/cart/deliveryat', body)

/** No id at all empties the whole cart. */
export function deleteLines(body: CartRequestContext & { is_cart: 1, cart_id_array: string[] }) {
  return post<CartData>('apiv1/cart/deletegoods', body)
}

/** No id at all means every line. */
export function selectLines(body: CartRequestContext & { cart_id: string[], is_selected: 0 | 1 }) {
  return post<CartSelectAnswer>('apiv1/cart/select', body)
}

export const checkCart = async (body: CheckBody) => readSettlement(await requestClient.post<OrderSettlement | null>('apiv1/cart/check', body, OWN_WORDS))
