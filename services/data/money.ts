/** Amounts are counted in cents; shelves and answers name them in yuan. */
export const toCents = (yuan: number) => Math.round(yuan * 100)
export const toYuan = (cents: number) => (cents / 100).toFixed(2)
export const sum = <T>(all: T[], amountOf: (one: T) => number) => all.reduce((total, one) => total + amountOf(one), 0)
