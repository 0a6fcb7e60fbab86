import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { userCenterClient } from '@/utils/request/request'

/** A kind of messages, with the newest one. */
export interface MessageCategory {
  message_type: number
  name: string
  /** The text of the newest message; empty if there is none. */
  content: string
  logo_url?: string | null
  is_have_unread?: Numeric | boolean
}

export interface MessageItem {
  message_id: Numeric
  type: string
  title: string
  content: string
  /** As the customer reads it. */
  date: string
  /** What a tap opens. 1: the message, 2: its `jump_url`, 3: nothing. */
  jump_type: Numeric
  jump_url?: string | null
}

export interface MessageDetail {
  title: string
  date: string
  /** HTML. */
  content: string
}

export const getMessageCategories = (options?: CallOptions) => userCenterClient.post<MessageCategory[] | null>('api/message/category', undefined, options)

/** Marks all messages of one kind as read, or those of every kind if `message_type` is 0. */
export const markMessagesRead = (message_type: number) => userCenterClient.write('/api/message/read', { message_type })

export function getMessages(message_type: number, page: number, count: number, options?: CallOptions) {
  return userCenterClient.post<MessageItem[] | null>('/api/message/list', { message_type, page, count }, options)
}

export function getMessageDetail(type: string, message_id: string, options?: CallOptions) {
  return userCenterClient.post<MessageDetail | null>('/api/message/detail', { type, message_id }, options)
}
