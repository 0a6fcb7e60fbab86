import type { CouponRow } from './coupons'

/** What a code on paper is worth; each member may use it once. */
export interface CouponCode {
  row: CouponRow
  isPreSale?: boolean
  isOver?: boolean
}

/** The log names them, as a customer has them on a leaflet. */
export function createCouponCodes(log: (line: string) => void) {
  const codes = new Map<string, CouponCode>([
    ['HELAN2026', { row: ['兑换码满减券', 1, 6, 39] }],
    ['YUSHOU2026', { row: ['兑换码预售券', 1, 18, 128], isPreSale: true }],
    ['HELAN2025', { row: ['兑换码满减券', 1, 6, 39], isOver: true }],
  ])
  for (const [code, { isPreSale, isOver }] of codes)
    log(`Coupon code: ${code}${isPreSale ? ', for booked goods' : ''}${isOver ? ', expired' : ''}`)
  return codes
}
