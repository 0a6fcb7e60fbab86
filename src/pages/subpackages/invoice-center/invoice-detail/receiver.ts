import { MOBILE_PATTERN } from '@/utils/format'

/** Where an invoice is sent to. */
export interface Receiver { receiver_email: string, receiver_phone: string }

const EMAIL_PATTERN = /^[^\s@]+@[^\s@][^\s.@]*\.[^\s@]+$/

/** Returns a text about the first mistake that the customer has to correct; empty if there is none. */
export function findReceiverFault({ receiver_email, receiver_phone }: Receiver) {
  if (!receiver_email && !receiver_phone)
    return '请至少填写邮箱或手机号'
  if (receiver_email && !EMAIL_PATTERN.test(receiver_email))
    return '请输入正确的邮箱格式'
  if (receiver_phone && !MOBILE_PATTERN.test(receiver_phone))
    return '请输入正确的手机号格式'
  return ''
}
