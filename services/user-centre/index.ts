/*
 * Merges the call tables of the user centre into one. If two tables held the same path, the later
 * spread would win silently, so paths have to differ.
 */
import type { Calls } from '../core'
import { authCalls } from './auth'
import { cardCalls } from './cards'
import { loginCalls } from './login'
import { mailboxCalls } from './mailbox'
import { noticeCalls } from './notices'
import { partnerCalls } from './partners'
import { pointsCalls } from './points'
import { profileCalls } from './profile'
import { versionCalls } from './version'

export const userCentreCalls: Calls = {
  ...authCalls,
  ...loginCalls,
  ...profileCalls,
  ...noticeCalls,
  ...mailboxCalls,
  ...versionCalls,
  ...cardCalls,
  ...partnerCalls,
  ...pointsCalls,
}
