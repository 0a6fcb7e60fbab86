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

/** Whether it names something: the services write "none" as 0, and links that the app did not build as "undefined" or "null". */
export const isId = (value: Numeric): value is string | number => !['', '0', 'undefined', 'null'].includes(String(value ?? ''))

/** Ids come as numbers from one service and as text from the next; nothing is the same as no id. */
export function isSameId(one: Numeric, other: Numeric) {
  return Boolean(one ?? '') && String(one) === String(other)
}

type WithTexts<Answer, Field extends keyof Answer> = Omit<Answer, Field> & { [Key in Field]: string }

/** Reads the named fields of an answer as texts: the services leave out what is empty, and write a phone as a number. */
export function withTexts<Answer extends object, Field extends keyof Answer>(answer: Answer, ...fields: Field[]): WithTexts<Answer, Field> {
  return Object.assign({ ...answer }, Object.fromEntries(fields.map(field => [field, String(answer[field] ?? '')])))
}

type WithNumbers<Answer, Field extends keyof Answer> = Omit<Answer, Field> & { [Key in Field]?: number }

/**
 * Reads the named fields of an answer as numbers, so that nothing behind it has to know how the service writes them.
 * None is not 0: a goods without a stock is not sold out.
 */
export function withNumbers<Answer extends object, Field extends keyof Answer>(answer: Answer, ...fields: Field[]): WithNumbers<Answer, Field> {
  const read = (value: unknown) => {
    const number = typeof value === 'string' && value.trim() ? Number(value) : value
    return typeof number === 'number' && Number.isFinite(number) ? number : undefined
  }
  return Object.assign({ ...answer }, Object.fromEntries(fields.map(field => [field, read(answer[field])])))
}
