import type { ExpiringCoupon, ReceivedCoupon } from './coupons'
import type { DeliveryType } from '@/constants/delivery'
import { requestClient } from '@/utils/request/request'

export interface RedPacket {
  coupon: ReceivedCoupon[]
  config?: { open_screen_img?: string, top_img?: string }
  /** Why the customer didn't get the red packet of a channel. Only `getChannelRedPacket` returns it. */
  error?: { msg?: string }
  /** Only set for the red packet of a channel. */
  channel_redpacket_id?: string
}

/** For requests that the customer is not waiting for: the app doesn't tell them if no answer comes. */
const inPassing = { tellNoAnswer: false }

export function getRedPacket(body: { store_id: string, show_position: string, [field: string]: unknown }) {
  return requestClient.post<RedPacket | null>('api/redpacket/coupon', body, inPassing)
}

/** Tells the customer if no answer comes, because they have scanned a code for this red packet and wait for it. */
export function getChannelRedPacket(body: { store_id: string, channel_redpacket_id?: string, channel_id?: string }) {
  return requestClient.post<RedPacket | null>('api/channelredpacket/coupon', body)
}

export function getExpiringCoupon(body: { store_id: string, delivery_type: DeliveryType }) {
  return requestClient.post<ExpiringCoupon | null>('api/newuser/expire', body, inPassing)
}
