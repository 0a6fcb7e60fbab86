/** The services calculate in cents; the prices on the shelves and in the answers are in yuan. */
export const toCents = (yuan: number) => Math.round(yuan * 100)
export const toYuan = (cents: number) => (cents / 100).toFixed(2)
/**
 * Splits an amount in proportion to `weights`, so that the parts add up to exactly `cents` (unless all weights are 0).
 * No part exceeds its weight, unless `cents` exceed all weights together.
 */
export function shareOut(cents: number, weights: number[]) {
  const total = weights.reduce((all, weight) => all + weight, 0)
  let before = 0
  return weights.map((weight) => {
    const from = total && Math.round(cents * before / total)
    before += weight
    return (total && Math.round(cents * before / total)) - from
  })
}

export const sum = <T>(all: T[], amountOf: (one: T) => number) => all.reduce((total, one) => total + amountOf(one), 0)
