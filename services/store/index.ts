import type { Calls } from '../core'
import { cartCalls } from './cart'
import { startCalls } from './start'
import { storesCalls } from './stores'

export const storeCalls: Calls = {
  ...startCalls,
  ...storesCalls,
  ...cartCalls,
}
