import type { OrderChoices } from './order-choices'
import type { OrderLine, RecomputeLine, RecomputeRequest, SubmitOrderRequest } from '@/api/checkout'
import type { OrderSettlement, SettlementCoupon, SettlementLine } from '@/api/settlement'
import { pick } from 'es-toolkit'
import { AT_ONCE } from '@/constants/delivery'
import { getCartContext } from '@/store/cart/request-context'
import { readSeenPrices } from '@/store/cart/seen-prices'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { useStateGridStore } from '@/store/modules/state-grid'
import { getChannel } from '@/utils/channel'
import { hasRider, readGroups, readLines } from './settlement-groups'
import { isCardTicked, isTicked } from './ticks'

const RECOMPUTE_FIELDS = ['cart_id', 'cart_type', 'name', 'goods_id', 'h6_uuid', 'pic_url', 'property_list', 'bill_key', 'business_type', 'order_delivery_type', 'cart_business_type', 'delivery_id'] as const

const ORDER_FIELDS = ['goods_id', 'source_goods_id', 'h6_uuid', 'cart_id', 'bill_id', 'bill_key', 'quantity', 'cart_type', 'is_selected', 'trace_id', 'scene', 'property_id_list', 'property_list', 'specs_name', 'free_confirm', 'rank_id', 'tag_id', 'business_type', 'start_delivery_at', 'try_activity_id', 'order_delivery_type', 'cart_business_type', 'delivery_id', 'source_type', 'source_id'] as const

const AMOUNTS = ['total_goods_amount', 'other_fee', 'discount_fee', 'total_amount', 'real_amount', 'distance', 'weight', 'distance_fee', 'weight_fee', 'time_fee', 'delay_minute', 'discount_promotion_amount'] as const

/** Returns the ticked coupons, or else an unticked one. That means "none wanted"; an empty list means "none there". */
function pickCoupons(coupons: SettlementCoupon[]) {
  const chosen = coupons.filter(isTicked)
  return chosen.length ? chosen : coupons.slice(0, 1)
}

function describeOrder({ goods, store, delivery_default }: OrderSettlement, { isNextDay }: OrderChoices) {
  const { store_id, latitude, longitude, address_id, add_order_id, location_district } = getCartContext()
  return {
    store_id: String(store_id || store.store_id),
    delivery_type: delivery_default.delivery_type,
    latitude,
    longitude,
    address_id: String(address_id),
    add_order_id,
    location_district,
    is_nextday_advance: isNextDay,
    score_bag_checked: goods.score_bag_checked,
    card_voucher_list: goods.card_voucher_list.filter(isCardTicked),
    other_card_list: goods.other_card_list.filter(isCardTicked),
    is_bind_third: useStateGridStore().fromStateGrid ? 1 : 0,
    confirm_cart_id: readSeenPrices(),
  } as const
}

const toRecomputeLine = (line: SettlementLine): RecomputeLine => ({ ...pick(line, RECOMPUTE_FIELDS), quantity: line.cart_num })

export function composeRecompute(settlement: OrderSettlement, choices: OrderChoices): RecomputeRequest {
  const { goods, address } = settlement
  const { hour, preSale, nationwide } = readLines(goods)
  const { location } = useLocationStore()
  const order = describeOrder(settlement, choices)
  return {
    ...order,
    list: [
      ...hour.map(toRecomputeLine),
      ...preSale.map(line => ({ ...toRecomputeLine(line), book_delivery_type: line.book_config?.book_delivery_type })),
      ...nationwide.map(toRecomputeLine),
    ],
    locate_latitude: location?.latitude ?? 0,
    locate_longitude: location?.longitude ?? 0,
    city: useAddressStore().deliveryAddress.city || location?.city || '',
    is_change_address: order.address_id && order.address_id !== String(address?.address_id ?? '') ? 1 : 0,
    advance_time: choices.deliveryTime === AT_ONCE ? '' : choices.deliveryTime,
    coupon_list: pickCoupons(goods.coupon_list),
    deliver_coupon_list: pickCoupons(goods.deliver_coupon_list),
    ...(choices.isBagManuallySwitched && { shopping_bag_checked: goods.shopping_bag_checked }),
  }
}

const toOrderLine = (line: SettlementLine): OrderLine => pick(line, ORDER_FIELDS)

export function composeOrder(settlement: OrderSettlement, choices: OrderChoices, currency: string): SubmitOrderRequest {
  const { goods, deliver_time } = settlement
  const { hour, preSale, nationwide } = readLines(goods)
  const { deliveryTime, pickupInfo } = choices
  return {
    ...describeOrder(settlement, choices),
    ...pick(goods, AMOUNTS),
    list: [...hour, ...preSale, ...nationwide].map(toOrderLine),
    currency: Number(currency),
    deliver_fee: goods.deliver_fee.deliver_fee,
    delivery_plan_id: goods.deliver_fee.delivery_plan_id,
    deliver_time: deliver_time[0]?.code ?? 0,
    score_mobile: choices.memberMobile,
    memo: choices.orderNotes,
    advance_time: deliveryTime.includes('立即') ? '' : deliveryTime,
    consignee: pickupInfo?.consignee ?? '',
    mobile: pickupInfo?.mobile ?? '',
    coupon_list: goods.coupon_list.filter(isTicked),
    deliver_coupon_list: goods.deliver_coupon_list.filter(isTicked),
    card_discount_fee: goods.discount_fee[1]?.amount ?? 0,
    lack_type: choices.selectedLackType,
    channel_id: getChannel(),
    at_the_door: hasRider(readGroups(settlement)) ? choices.riderStorageType : 0,
  }
}
