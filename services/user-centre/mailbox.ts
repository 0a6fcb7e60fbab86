/*
 * Shows a member's mailbox: the kinds of messages, the list of one kind and a single message.
 * Messages are grouped by kind, and unread marks are kept for a kind as a whole, not for each
 * message. Listing or opening messages therefore leaves the marks alone; only `markRead` clears
 * them.
 */
import type { CallContext, Calls } from '../core'
import type { Message } from '../data/messages'
import type { PageFields } from '../records'
import { fileUrl, Refusal } from '../core'
import { isoMinute } from '../data/days'
import { MessageKind } from '../data/messages'
import { pageOf } from '../records'

/**
 * The unread flag is the one call here that also answers without a member, with 0.
 */
export const mailboxCalls: Calls = {
  'api/message/ishaveunread': (_: object, { member }) => ({ is_have_unread: member?.mailbox.unread.size ? 1 : 0 }),
  'api/message/category': listKinds,
  'api/message/read': markRead,
  'api/message/list': listMessages,
  'api/message/detail': getMessage,
}

/**
 * The order here is the order in the answer. Each kind needs its own array in the mailbox, even if
 * empty, because `listKinds` reads from it unchecked.
 */
const KINDS = [
  { kind: MessageKind.Orders, name: '订单消息' },
  { kind: MessageKind.Account, name: '账户通知' },
  { kind: MessageKind.Offers, name: '营销消息' },
  { kind: MessageKind.System, name: '系统消息' },
  { kind: MessageKind.Service, name: '客服消息', logo: 'xcx/messages/service.png' },
]

function listKinds(_: object, { headers, requireMember }: CallContext) {
  const { messages, unread } = requireMember().mailbox
  return KINDS.map(({ kind, name, logo }) => ({
    message_type: kind,
    name,
    content: messages[kind].at(0)?.summary ?? '',
    logo_url: logo ? fileUrl(headers, logo) : '',
    is_have_unread: unread.has(kind),
  }))
}

/**
 * A `message_type` of 0, or none, clears the marks of all kinds.
 */
function markRead({ message_type }: { message_type: number }, { requireMember }: CallContext) {
  const { unread } = requireMember().mailbox
  if (message_type)
    unread.delete(message_type)
  else
    unread.clear()
}

/**
 * Times are stored in Unix seconds, while `Date` expects milliseconds.
 */
const dateOf = ({ at }: Message) => isoMinute(new Date(at * 1000))

function listMessages({ message_type, ...page }: { message_type: MessageKind } & PageFields, { requireMember }: CallContext) {
  // An unknown kind gives an empty list, not an error.
  const messages = requireMember().mailbox.messages[message_type] ?? []
  return pageOf(messages, page).map(message => ({
    message_id: message.id,
    type: `kind-${message_type}`,
    title: message.title,
    content: message.summary,
    date: dateOf(message),
    jump_type: message.jump,
    jump_url: message.url,
  }))
}

function getMessage({ message_id }: { message_id: number | string }, { requireMember }: CallContext) {
  // The call names no kind, so all kinds are searched, and ids have to be unique across them.
  // `Number` lets an id sent as "42" match 42.
  const message = Object.values(requireMember().mailbox.messages).flat().find(({ id }) => id === Number(message_id))
  if (!message)
    throw new Refusal('消息已删除')
  // Messages without a text of their own show their summary as a paragraph.
  return { title: message.title, date: dateOf(message), content: message.text ?? `<p>${message.summary}</p>` }
}
