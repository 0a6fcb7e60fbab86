/*
 * Renews and closes login sessions, and ties a self-checkout ticket to the member who confirms it.
 */
import type { CallContext, Calls } from '../core'
import { Refusal } from '../core'

export const authCalls: Calls = {
  'v1/auth/refresh': ({ refresh_token }: { refresh_token: string }, { chain }) => chain.sessions.refresh(refresh_token),
  'v1/auth/logout': (_: object, { chain, headers }) => chain.sessions.close(headers.authorization),
  'v1/applogin/authorize': authorizeMachine,
}

/** Lets the self-checkout machine that shows this ticket log in as the member. */
function authorizeMachine({ ticket }: { ticket: string }, { chain, requireMember }: CallContext) {
  // The ticket has to exist already, because `set` would otherwise create an entry for any string
  // sent.
  const { member_id } = requireMember()
  if (!chain.machines.tickets.has(ticket))
    throw new Refusal('授权码已失效，请重新扫码')
  chain.machines.tickets.set(ticket, member_id)
}
