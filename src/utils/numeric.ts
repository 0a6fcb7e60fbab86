import Decimal from 'decimal.js'

/** As the services send it: a number or its text. */
export type Numeric = number | string | null | undefined

/** Reads a text by its leading number; what is no number counts as `fallback`. */
export function numberOr(fallback: number, value: Numeric) {
  const number = typeof value === 'number' ? value : Number.parseFloat(value ?? '')
  return Number.isFinite(number) ? number : fallback
}

/** What is no number counts as 0. */
export const toNumber = (value: Numeric) => numberOr(0, value)

/** For sums of money, which plain numbers get wrong. */
export const toDecimal = (value: Numeric) => new Decimal(toNumber(value))

/** Whether a flag, an id or an amount is set: the services write "none" as 0, "0", "0.00", an empty text or null. */
export const isSet = (value: Numeric | boolean) => Number(value ?? 0) !== 0

/** Ids come as numbers from one service and as text from the next; nothing is the same as no id. */
export function isSameId(one: Numeric, other: Numeric) {
  return Boolean(one ?? '') && String(one) === String(other)
}
