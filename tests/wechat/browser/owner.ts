import type { Owner } from '../wechat'

declare const askOwner: <What extends keyof Owner>(what: What) => Promise<Owner[What]>

/** Asks the test for a property of the phone's owner each time, because tests may change it at any time. */
export const owner = <What extends keyof Owner>(what: What) => askOwner(what)
