/** One of the app's records as the services write it: with plain numbers and texts in place of enums. */
export type Plain<T> = T extends number ? number : T extends string ? string : T extends object ? { [Key in keyof T]: Plain<T[Key]> } : T

/** Which part of a list a call asks for; pages count from 1. */
export interface PageFields { page?: number, count?: number }

export const pageOf = <Row>(rows: Row[], { page = 1, count = 10 }: PageFields) => rows.slice((page - 1) * count, page * count)
