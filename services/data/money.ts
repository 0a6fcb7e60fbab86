/** Amounts are counted in cents; shelves and answers name them in yuan. */
export const toCents = (yuan: number) => Math.round(yuan * 100)
export const toYuan = (cents: number) => (cents / 100).toFixed(2)
/** Splits cents by weight so that the parts add up to them; no part exceeds its weight unless all together do. */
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
