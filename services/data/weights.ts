import type { Goods } from './goods'

const UNITS: Record<string, number> = { kg: 1000, L: 1000, g: 1, ml: 1 }

/** Grams of one piece as its size tells; what is counted in pieces weighs half a kilo. */
export function gramsOf({ size }: Goods) {
  const [, amount, unit] = /([\d.]+)(kg|g|ml|L)/.exec(size) ?? []
  return amount ? Math.round(Number(amount) * UNITS[unit]) : 500
}
