import type { Question } from '@/components/base/ask-dialog'
import { openCustomerService } from '@/utils/customer-service'

/** Explains what can't be given back, or why; who wants to know more can ask the customer service. */
export function refundNote(content: string): Question {
  return { content, cancelTxt: '好的', confirmTxt: '联系客服', onConfirm: () => openCustomerService() }
}
