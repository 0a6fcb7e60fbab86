import type { Calls } from '../../core'
import { listCalls } from './add'
import { giftCalls } from './gifts'
import { cartLineCalls } from './lines'
import { settlementCalls } from './settle'

export const cartCalls: Calls = {
  ...listCalls,
  ...cartLineCalls,
  ...giftCalls,
  ...settlementCalls,
}
