import type { ExpiringCoupon, ReceivedCoupon } from './coupons'
import type { DeliveryType } from '@/constants/delivery'
import { requestClient } from '@/utils/request/request'

export interface RedPacket {
  coupon: ReceivedCoupon[]
  config?: { open_screen_img?: string, top_img?: string }
  /** Why a channel's red packet was not given. */
  error?: { msg?: string }
  /** Only a channel's red packet has one. */
  channel_redpacket_id?: string
}

/** Nobody asked for these: no answer is no news. */
const inPassing = { tellNoAnswer: false }

export function getRedPacket(body: { store_id: string, show_position: string, [field: string]: unknown }) {
  return requestClient.post<RedPacket | null>('api/redpacket/coupon', body, inPassing)
}

/** The customer has scanned its code, and waits for it. */
export function getChannelRedPacket(body: { store_id: string, channel_redpacket_id?: string, channel_id?: string }) {
  return requestClient.post<RedPacket | null>('api/channelredpacket/coupon', body)
}

export function getExpiringCoupon(body: { store_id: string, delivery_type: DeliveryType }) {
  return requestClient.post<ExpiringCoupon | null>('api/newuser/expire', body, inPassing)
}
