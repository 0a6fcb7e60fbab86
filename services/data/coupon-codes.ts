import type { CouponRow } from './coupons'

/** The coupon that a printed code brings. Each member can use the code once. */
export interface CouponCode {
  row: CouponRow
  isPreSale?: boolean
  isOver?: boolean
}

/** Creates the coupon codes. Logs them, because a customer would have them on a leaflet. */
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
