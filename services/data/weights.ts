import type { Goods } from './goods'

const UNITS: Record<string, number> = { kg: 1000, L: 1000, g: 1, ml: 1 }

/** The weight of one piece in grams, read from its size. A size without weight or volume counts as half a kilo. */
export function gramsOf({ size }: Goods) {
  const [, amount, unit] = /([\d.]+)(kg|g|ml|L)/.exec(size) ?? []
  return amount ? Math.round(Number(amount) * UNITS[unit]) : 500
}
