import type { Calls } from '../core'
import { cardOrderCalls } from './orders'
import { cardPackCalls } from './pack'
import { cardShopCalls } from './shop'

/** The gift-card shop. */
export const cardCalls: Calls = { ...cardShopCalls, ...cardOrderCalls, ...cardPackCalls }
