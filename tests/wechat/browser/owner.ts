import type { Owner } from '../wechat'

declare const askOwner: <What extends keyof Owner>(what: What) => Promise<Owner[What]>

/** What the phone's owner lets WeChat tell; tests may change it at any time. */
export const owner = <What extends keyof Owner>(what: What) => askOwner(what)
