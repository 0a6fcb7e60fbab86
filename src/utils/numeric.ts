import Decimal from 'decimal.js'

/** As the services send it: a number or its text. */
export type Numeric = number | string | null | undefined

/** Returns the number, or the one at the start of a text. Returns `fallback` if there is none. */
export function numberOr(fallback: number, value: Numeric) {
  const number = typeof value === 'number' ? value : Number.parseFloat(value ?? '')
  return Number.isFinite(number) ? number : fallback
}

/** What is no number counts as 0. */
export const toNumber = (value: Numeric) => numberOr(0, value)

/** For calculations with money, in which plain numbers make small errors. */
export const toDecimal = (value: Numeric) => new Decimal(toNumber(value))

/** Whether a flag, an id or an amount is set: the services write "none" as 0, "0", "0.00", an empty text or null. */
export const isSet = (value: Numeric | boolean) => Number(value ?? 0) !== 0

/** Whether the value is a real id. The services write "none" as 0, links from elsewhere as "undefined" or "null". */
export const isId = (value: Numeric): value is string | number => !['', '0', 'undefined', 'null'].includes(String(value ?? ''))

/** Compares two ids, which some services send as numbers and others as text. A missing id equals no other. */
export function isSameId(one: Numeric, other: Numeric) {
  return Boolean(one ?? '') && String(one) === String(other)
}

type WithTexts<Answer, Field extends keyof Answer> = Omit<Answer, Field> & { [Key in Field]: string }

/** Returns an answer whose named fields are texts. The services leave out empty ones, and send a phone as a number. */
export function withTexts<Answer extends object, Field extends keyof Answer>(answer: Answer, ...fields: Field[]): WithTexts<Answer, Field> {
  return Object.assign({ ...answer }, Object.fromEntries(fields.map(field => [field, String(answer[field] ?? '')])))
}

type WithNumbers<Answer, Field extends keyof Answer> = Omit<Answer, Field> & { [Key in Field]?: number }

/**
 * Returns an answer whose named fields are numbers, so that no other code has to know how the service writes them.
 * A missing number becomes undefined, not 0: a goods whose stock is unknown is not sold out.
 */
export function withNumbers<Answer extends object, Field extends keyof Answer>(answer: Answer, ...fields: Field[]): WithNumbers<Answer, Field> {
  const read = (value: unknown) => {
    const number = typeof value === 'string' && value.trim() ? Number(value) : value
    return typeof number === 'number' && Number.isFinite(number) ? number : undefined
  }
  return Object.assign({ ...answer }, Object.fromEntries(fields.map(field => [field, read(answer[field])])))
}
