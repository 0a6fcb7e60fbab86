import type { Member } from './members'
import { gainEnergy } from './accounts'

export interface Invitation {
  id: number
  /** In the link that the friend opens. */
  token: string
  inviter: Member
}

const REWARD = 50

/** Members who invite friends into the programme. Who joins may help one of them. */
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
    /** Members of old help nobody. */
    mayHelp: ({ inviter }: Invitation, friend: Member) =>
      friend !== inviter && !friend.done.has('helped') && (!friend.rank || friend.done.has('joined')),
    help({ inviter }: Invitation, friend: Member, at: number) {
      friend.done.add('helped')
      gainEnergy(inviter, REWARD, '邀请好友', at)
    },
  }
}
