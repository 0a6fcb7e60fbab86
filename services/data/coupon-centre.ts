import type { CouponRow } from './coupons'
import type { Member } from './members'
import { CouponClaimState } from '../../src/constants/coupons'

/** A coupon that members can claim in the coupon centre. */
export interface OfferedCoupon {
  id: string
  row: CouponRow
  picture: string
  note: string
  /** How many are left for all, and how many each member may have. */
  stock: number
  limit: number
  /** The coupon can be claimed only while the city's `ClaimWindow` is open. */
  isFlash: boolean
  claims: Map<Member, number>
}

/** The time in which a city's flash coupons can be claimed, in Unix seconds. */
interface ClaimWindow { start: number, end: number }

type Row = [id: string, row: CouponRow, limit: number, stock: number]

const FLASH: Row[] = [
  ['3001', ['限时满减券', 1, 20, 99], 1, 50],
  ['3002', ['限时水果券', 1, 8, 39], 2, 50],
  ['3003', ['限时零食券', 1, 6, 29], 1, 0],
]

const USUAL: Row[] = [
  ['3101', ['生鲜满减券', 1, 3, 29], 1, 500],
  ['3102', ['乳品烘焙满减券', 1, 4, 39], 2, 500],
  ['3103', ['免运费券', 2, 6, 29], 1, 500],
  ['3104', ['周末加菜券', 1, 10, 69], 1, 0],
]

const NOTE = '1. 每个账号限领，先到先得\n2. 领取后请在有效期内使用\n3. 限即时送订单使用'

const MINUTE = 60
const HOUR = 60 * MINUTE

/** When the claim window of each city opens and closes, counted from the start of the services, in seconds. */
const WINDOWS: Record<string, [opens: number, closes: number]> = {
  1: [MINUTE, 2 * HOUR],
  2: [-2 * HOUR, -HOUR],
  4: [-HOUR, 26 * HOUR],
}

export function createCouponCentre(start: Date) {
  const offer = ([id, row, limit, stock]: Row, isFlash: boolean): OfferedCoupon =>
    ({ id, row, limit, stock, isFlash, note: NOTE, picture: `xcx/coupon/centre/${id}.png`, claims: new Map() })
  const coupons = [...FLASH.map(row => offer(row, true)), ...USUAL.map(row => offer(row, false))]
  const seconds = Math.floor(start.getTime() / 1000)
  const windows = new Map(Object.entries(WINDOWS).map(([city, [opens, closes]]): [string, ClaimWindow] =>
    [city, { start: seconds + opens, end: seconds + closes }]))

  return {
    coupons,
    /** The claim windows by city id. Cities without one have no flash coupons. */
    windows,
    byId: (id: unknown) => coupons.find(one => one.id === String(id)),
  }
}

export function stateOf({ start, end }: ClaimWindow, now: Date) {
  const seconds = now.getTime() / 1000
  if (seconds < start)
    return CouponClaimState.NOT_STARTED
  return seconds < end ? CouponClaimState.CLAIMING : CouponClaimState.ENDED
}

export const claimedBy = ({ claims }: OfferedCoupon, member: Member) => claims.get(member) ?? 0

/** How many more the member may have. */
export const leftFor = (offer: OfferedCoupon, member: Member) => Math.max(0, Math.min(offer.limit - claimedBy(offer, member), offer.stock))
