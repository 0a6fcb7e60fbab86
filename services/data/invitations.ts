import type { Member } from './members'
import { gainEnergy } from './accounts'

export interface Invitation {
  id: number
  /** Part of the link that the friend opens. */
  token: string
  inviter: Member
}

const REWARD = 50

/** Keeps the invitations to the member programme. A friend who joins can help one inviter, who gets energy for it. */
export function createInvitations([inviter]: Member[]) {
  const all: Invitation[] = []

  function start(inviter: Member) {
    const id = all.length + 1
    const invitation = { id, token: `invite-${id}`, inviter }
    all.push(invitation)
    return invitation
  }
  start(inviter)

  return {
    start,
    byId: (id: number) => all.find(invitation => invitation.id === id),
    byToken: (token: string) => all.find(invitation => invitation.token === token),
    /** Whether a friend can still help the inviter: only once, and not if they joined the programme long ago. */
    mayHelp: ({ inviter }: Invitation, friend: Member) =>
      friend !== inviter && !friend.done.has('helped') && (!friend.rank || friend.done.has('joined')),
    help({ inviter }: Invitation, friend: Member, at: number) {
      friend.done.add('helped')
      gainEnergy(inviter, REWARD, '邀请好友', at)
    },
  }
}
