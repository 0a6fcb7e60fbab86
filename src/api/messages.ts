import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { userCenterClient } from '@/utils/request/request'

/** The messages of one kind. */
export interface MessageCategory {
  message_type: number
  name: string
  /** Of the newest message; empty where there is none. */
  content: string
  logo_url?: string | null
  is_have_unread?: Numeric | boolean
}

export interface MessageItem {
  message_id: Numeric
  type: string
  title: string
  content: string
  /** Ready to be read. */
  date: string
  /** 1 opens the message, 2 its `jump_url`, 3 nothing. */
  jump_type: Numeric
  jump_url?: string | null
}

export interface MessageDetail {
  title: string
  date: string
  /** Markup. */
  content: string
}

export const getMessageCategories = (options?: CallOptions) => userCenterClient.post<MessageCategory[] | null>('api/message/category', undefined, options)

/** 0 stands for the messages of every kind. */
export const markMessagesRead = (message_type: number) => userCenterClient.write('/api/message/read', { message_type })

export function getMessages(message_type: number, page: number, count: number, options?: CallOptions) {
  return userCenterClient.post<MessageItem[] | null>('/api/message/list', { message_type, page, count }, options)
}

export function getMessageDetail(type: string, message_id: string, options?: CallOptions) {
  return userCenterClient.post<MessageDetail | null>('/api/message/detail', { type, message_id }, options)
}
