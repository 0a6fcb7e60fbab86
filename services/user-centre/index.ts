import type { Calls } from '../core'
import { authCalls } from './auth'

export const userCentreCalls: Calls = {
  ...authCalls,
}
