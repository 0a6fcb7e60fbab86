import type { Member } from './members'
import { randomInt } from 'node:crypto'
import { RedPacketStatus } from '../../src/constants/member'
import { newCoupon } from './coupons'

/** A red packet that a member shares as one of their benefits. Up to `FRIENDS` friends can take one coupon each. */
interface SharedRedPacket {
  id: number
  /** Identifies the red packet in the link that friends open. */
  token: string
  sharer: Member
  groupId: string
  relationId: string
  /** Unix seconds. */
  ends: number
  takers: { friend: Member, amount: number, at: number }[]
}

export const FRIENDS = 5
export const BEST_AMOUNT = 8.5
const WEEK = 7 * 86_400

/** Higher than the ids of invitations, because one call returns the code to scan for either, by its id alone. */
const FIRST_ID = 9001

export function createRedPackets([first, second, third, fourth]: Member[], now: number) {
  const all: SharedRedPacket[] = []

  function open(sharer: Member, relationId: string, groupId: string, ends: number) {
    const id = FIRST_ID + all.length
    const packet: SharedRedPacket = { id, token: `packet-${id}`, sharer, groupId, relationId, ends, takers: [] }
    all.push(packet)
    return packet
  }

  // For the third member: a red packet with coupons left, an expired one and an empty one.
  open(third, '104', '11', now + WEEK).takers.push({ friend: fourth, amount: 3.2, at: now - 3600 })
  open(third, '104-old', '11', now - WEEK)
  open(third, '104-empty', '11', now + WEEK).takers = Array.from({ length: FRIENDS }, (_, at) => ({ friend: at % 2 ? second : fourth, amount: 2 + at, at: now - at * 3600 }))
  open(first, '104', '11', now + WEEK)

  return {
    byId: (id: number) => all.find(packet => packet.id === id),
    byToken: (token: string) => all.find(packet => packet.token === token),
    /** The red packet that a member shares for a benefit. It is created when the member first looks at it. */
    of: (sharer: Member, relationId: string, groupId: string, now: number) =>
      all.find(packet => packet.sharer === sharer && packet.relationId === relationId) ?? open(sharer, relationId, groupId, now + WEEK),
    statusFor({ takers, ends }: SharedRedPacket, friend: Member, now: number) {
      if (takers.some(taker => taker.friend === friend))
        return RedPacketStatus.RECEIVED
      if (ends < now)
        return RedPacketStatus.EXPIRED
      return takers.length < FRIENDS ? RedPacketStatus.CAN_RECEIVE : RedPacketStatus.FINISHED
    },
    take({ takers }: SharedRedPacket, friend: Member, at: number) {
      const amount = randomInt(20, BEST_AMOUNT * 10 + 1) / 10
      const coupon = newCoupon(['好友红包券', 1, amount, 39], 7)
      takers.unshift({ friend, amount, at })
      friend.coupons.push(coupon)
      return coupon
    },
  }
}
