import type { Calls } from '../core'

export const authCalls: Calls = {
  'v1/auth/refresh': ({ refresh_token }: { refresh_token: string }, { chain }) => chain.sessions.refresh(refresh_token),
  'v1/auth/logout': (_: object, { chain, headers }) => chain.sessions.close(headers.authorization),
}
