import type { Calls } from '../../core'
import { listCalls } from './add'
import { giftCalls } from './gifts'
import { cartLineCalls } from './lines'
import { pointsCalls } from './points'
import { settlementCalls } from './settle'

export const cartCalls: Calls = {
  ...listCalls,
  ...cartLineCalls,
  ...giftCalls,
  ...pointsCalls,
  ...settlementCalls,
}
