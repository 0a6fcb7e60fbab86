import type { Calls } from '../core'
import { addressCalls } from './addresses'
import { appendOrderCalls } from './append-order'
import { cartCalls } from './cart'
import { goodsCalls } from './goods'
import { memberCentreCalls } from './member-centre'
import { offerCalls } from './offers'
import { startCalls } from './start'
import { storesCalls } from './stores'

export const storeCalls: Calls = {
  ...startCalls,
  ...storesCalls,
  ...addressCalls,
  ...goodsCalls,
  ...cartCalls,
  ...appendOrderCalls,
  ...offerCalls,
  ...memberCentreCalls,
}
