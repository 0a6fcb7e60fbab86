import type { Calls } from '../core'
import { authCalls } from './auth'
import { loginCalls } from './login'
import { versionCalls } from './version'

export const userCentreCalls: Calls = {
  ...authCalls,
  ...loginCalls,
  ...versionCalls,
}
