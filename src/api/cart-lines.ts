import type { CartAnswer, CartCheckItem, CartData, CartSelectAnswer } from './cart-data'
import type { OrderSettlement } from './settlement'
import type { DeliveryType } from '@/constants/delivery'
import type { BusinessType, CartType } from '@/constants/goods'
import type { Numeric } from '@/utils/numeric'
import { requestClient } from '@/utils/request/request'
import { readCart } from './read-cart'
import { readSettlement } from './settlement'

/** What most cart requests contain: the store, the delivery and the address. */
export interface CartRequestContext {
  store_id: string
  delivery_type: DeliveryType
  latitude: number
  longitude: number
  /** Empty if the delivery address is not a saved one. */
  address_id: string
  /** The paid order to which the customer is adding goods. */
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

/** Sent by the cart, and by the page of a goods. That page doesn't know the cart line, and leaves out some fields. */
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
  /** The chosen period of the day. Empty: as soon as possible. Missing: the customer has not chosen a time. */
  advance_time?: string
  is_nextday_advance?: 0 | 1
}

/** Sends a change of the cart. The answer is the whole new cart. */
async function change(path: string, body: object) {
  const cart = await requestClient.post<CartData | null>(path, body)
  return cart && readCart(cart)
}

/** The cart itself tells the customer of a refusal, because some refusals need a question instead of a toast. */
const OWN_WORDS = { showError: false, tellNoAnswer: true }

export async function loadCart(body: LoadBody) {
  const answer = await requestClient.post<CartAnswer>('apiv1/cart/index', body, OWN_WORDS)
  return { ...answer, goods: readCart(answer.goods) }
}

export const increaseLine = (body: IncreaseBody) => change('apiv1/cart/increase', body)
export const exchangeLine = (body: object) => change('apiv1/cart/exchangegoods', body)
export const updateCartGoods = (body: UpdateBody) => change('apiv1/cart/update', body)
export const decreaseLine = (body: CartRequestContext & LineFields & { is_cart: 1 }) => change('apiv1/cart/decrease', body)
export const setLineDelivery = (body: DeliverAtBody) => change('apiv1/cart/deliveryat', body)

/** An empty `cart_id_array` empties the whole cart. */
export function deleteLines(body: CartRequestContext & { is_cart: 1, cart_id_array: string[] }) {
  return change('apiv1/cart/deletegoods', body)
}

/** An empty `cart_id` stands for every line. */
export async function selectLines(body: CartRequestContext & { cart_id: string[], is_selected: 0 | 1 }) {
  const answer = await requestClient.post<CartSelectAnswer>('apiv1/cart/select', body)
  return { ...answer, list: answer.list && readCart(answer.list) }
}

export const checkCart = async (body: CheckBody) => readSettlement(await requestClient.post<OrderSettlement | null>('apiv1/cart/check', body, OWN_WORDS))
