import type { WebMessage } from '@/hooks/page/use-web-messages'
import { isWebMessage } from '@/hooks/page/use-web-messages'

/** The parts of an invitation, in the order in which the game takes them. */
const INVITATION = ['help_uid', 'gift', 'boost_invite_id', 'timestamp', 'invite_code', 'task_type'] as const
type Invitation = Partial<Record<typeof INVITATION[number], string>>

const OTHER_NAMES: Partial<Record<typeof INVITATION[number], string>> = { invite_code: 'inviteCode', task_type: 'taskType' }

/** Whether a value is there. Links to the game may contain "undefined" for a missing one. */
const isThere = (value: unknown) => value !== undefined && value !== null && value !== '' && value !== 'undefined'

export function readInvitation(values: Readonly<Record<string, unknown>>): Invitation {
  const pairs = INVITATION.map(name => [name, [values[name], values[OTHER_NAMES[name] ?? '']].find(isThere)] as const)
  return Object.fromEntries(pairs.filter(([, value]) => isThere(value)).map(([name, value]) => [name, String(value)]))
}

function toQuery(values: Record<string, string | undefined>) {
  return Object.entries(values).map(([name, value]) => value === undefined ? '' : `&${name}=${encodeURIComponent(value)}`).join('')
}

export function getGameUrl(site: string, user: object, invitation: Invitation) {
  return `${site}?userInfo=${encodeURIComponent(JSON.stringify(user))}&platform=app${toQuery(invitation)}`
}

/** Returns the message itself, because some come as the `action` of another object. */
const unwrap = (item: unknown) => typeof item === 'object' && item !== null && 'action' in item ? item.action : item

/**
 * Returns the last message. If that is a `clearShareParams`, returns the last `share` if there is one, because the game
 * clears an invitation as soon as it has posted it.
 */
export function pickMessage(list: unknown[]): WebMessage | undefined {
  const messages = list.map(unwrap).filter(isWebMessage)
  const last = messages.at(-1)
  return last?.type === 'clearShareParams' ? messages.filter(({ type }) => type === 'share').at(-1) ?? last : last
}

const KINDS = ['boost_invite_id', 'gift', 'help_uid', 'invite_code', 'task_type'] as const

/** Returns the address of the page that shows the invitation to a friend, or nothing if the message contains none. */
export function getInvitationLink(site: string, message: WebMessage) {
  const values = readInvitation(message)
  const kind = KINDS.find(name => values[name])
  if (!kind)
    return
  const { timestamp, invite_code, task_type } = values
  const more = { ...(kind === 'help_uid' && { timestamp }), invite_code, task_type }
  return `${site}#/pages/share?type=game${toQuery({ [kind]: values[kind], ...more })}`
}

/** Adds the invite code and the task type from the game's last address to a path, unless the path has them already. */
export function addInvitation(path: string, webViewUrl = '') {
  const pairs = webViewUrl.split('#').flatMap(part => part.split('?')[1]?.split('&') ?? []).map(pair => pair.split('='))
  const read = (name: string) => decode(pairs.find(([key]) => key === name)?.slice(1).join('=') ?? '')
  return ['invite_code', 'task_type'].reduce((whole, name) => {
    const value = read(name)
    if (!isThere(value) || whole.includes(`${name}=`))
      return whole
    return `${whole}${whole.includes('?') ? '&' : '?'}${name}=${encodeURIComponent(value)}`
  }, path)
}

function decode(value: string) {
  try {
    return decodeURIComponent(value)
  }
  catch {
    return value
  }
}
